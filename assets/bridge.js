/**
 * Lets web pages call functions of the app: WebViewJavascriptBridge.callHandler('getToken').then(…).
 * Dispatches the event "WebViewJavascriptBridgeReady" when it is available.
 * The app can run this script more than once per page.
 */
;(function () {
  if (window.WebViewJavascriptBridge) return
  const waiting = new Map()
  let lastIndex = 0

  window.WebViewJavascriptBridge = {
    /** Rejects if the app has no such handler, or doesn't allow it for this page. */
    callHandler: (handlerName, data = null) =>
      new Promise((resolve, reject) => {
        const index = ++lastIndex
        waiting.set(index, { resolve, reject })
        const request = { type: 'request', index, handlerName, data }
        window.appBridge.postMessage(encodeURIComponent(JSON.stringify(request)))
      }),

    /** Called by the app with each response. */
    nativeCall(text) {
      const { type, index, handlerName, data } = JSON.parse(decodeURIComponent(text))
      const request = waiting.get(index)
      waiting.delete(index)
      if (type === 'response') request?.resolve(data)
      else request?.reject(new Error(`The app has no ${handlerName} for this page`))
    },
  }
  window.dispatchEvent(new Event('WebViewJavascriptBridgeReady'))
})()
