// A classic script, because old web views don't support modules. The number must match the build target.
var chromium = /Chrome\/(\d+)/.exec(navigator.userAgent)
if (chromium && Number(chromium[1]) < 111) location.replace('/oldWebView.html')
