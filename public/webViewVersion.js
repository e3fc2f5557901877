// A classic script, because an old web view can't read the app's modules. The number is the Chromium they are built for.
var chromium = /Chrome\/(\d+)/.exec(navigator.userAgent)
if (chromium && Number(chromium[1]) < 111) location.replace('/oldWebView.html')
