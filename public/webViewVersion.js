// A classic script, because old web views don't support the app's modules. Keep the number equal to the build
// target.
var chromium = /Chrome\/(\d+)/.exec(navigator.userAgent)
if (chromium && Number(chromium[1]) < 111) location.replace('/oldWebView.html')
