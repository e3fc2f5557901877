/**
 * What the pages that the app shows find of it: WebViewJavascriptBridge.callHandler('getToken').then(…).
 * The event "WebViewJavascriptBridgeReady" tells a page when. The app may run this more than once in one page.
 */
;(function () {
  if (window.WebViewJavascriptBridge) return
  const waiting = new Map()
  let lastIndex = 0

  window.WebViewJavascriptBridge = {
    /** Asks the app; fails when it has no such handler, or none for this page. */
    callHandler: (handlerName, data = null) =>
      new Promise((resolve, reject) => {
        const index = ++lastIndex
        waiting.set(index, { resolve, reject })
        const request = { type: 'request', index, handlerName, data }
        window.appBridge.postMessage(encodeURIComponent(JSON.stringify(request)))
      }),

    /** The app's answers. */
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
