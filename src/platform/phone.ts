import { Capacitor, registerPlugin } from '@capacitor/core'

/** False in a browser, where stand-ins replace the phone's services. */
export const onPhone = Capacitor.isNativePlatform()

/** A browser window with "?phone=2" in its URL simulates a second phone, with its own storage. */
export const browserPhone = new URLSearchParams(globalThis.location?.search).get('phone') ?? ''

interface NativePlugin {
  [operation: string]: (options: { args: unknown[] }) => Promise<{ value: never }>
}

/** Builds without a vendor's account lack the vendor's SDK. */
export const hasPhoneService = (name: string) => Capacitor.isPluginAvailable(name)

/** The message is shown to the user. */
export class NotInThisBuild extends Error {}

export const notInThisBuild = (what: string) => async () => {
  throw new NotInThisBuild(`当前版本暂不支持${what}`)
}

/** Operations receive `{ args }` and return `{ value }`. `onResponse(handler)` subscribes to "response". */
export function phoneService<T extends object>(name: string): T {
  const plugin = registerPlugin<NativePlugin>(name)
  return new Proxy({} as T, {
    get(_, operation: string) {
      if (/^on[A-Z]/.test(operation)) return (handler: Handler) => listen(plugin, operation, handler)
      return (...args: unknown[]) => plugin[operation]({ args }).then((result) => result?.value)
    },
  })
}

type Handler = (value: never) => void

function listen(plugin: NativePlugin, operation: string, handler: Handler) {
  const event = operation[2].toLowerCase() + operation.slice(3)
  const { addListener } = plugin as unknown as {
    addListener(
      event: string,
      handler: (data: { value: never }) => void,
    ): Promise<{ remove(): Promise<void> }>
  }
  return stopper(addListener(event, (data) => handler(data.value)))
}

/** The returned function also works while the subscription is pending. */
export function stopper(subscription: Promise<{ remove(): Promise<void> }>) {
  return () => void subscription.then((handle) => handle.remove())
}
