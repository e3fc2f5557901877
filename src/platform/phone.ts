import { Capacitor, registerPlugin } from '@capacitor/core'

/** Whether the app runs on a phone; in a desktop browser stand-ins take the place of the phone's services. */
export const onPhone = Capacitor.isNativePlatform()

interface NativePlugin {
  [operation: string]: (options: { args: unknown[] }) => Promise<{ value: never }>
}

/** Whether this build has a service. Those on a maker's SDK need an account with the maker. */
export const hasPhoneService = (name: string) => Capacitor.isPluginAvailable(name)

/** Something that the user has asked for and this build can't do. The message is for the user. */
export class NotInThisBuild extends Error {}

/** Stands for an operation on a maker's SDK that this build lacks. */
export const notInThisBuild = (what: string) => async () => {
  throw new NotInThisBuild(`当前版本暂不支持${what}`)
}

/**
 * A service that the Android project answers itself, as the plugin `name`. An operation's arguments go out
 * as `{ args }` and its answer comes back as `{ value }`; `onResponse(handler)` hears the event "response",
 * whose data is `{ value }`.
 */
export function phoneService<T extends object>(name: string): T {
  const plugin = registerPlugin<NativePlugin>(name)
  return new Proxy({} as T, {
    get(_, operation: string) {
      if (/^on[A-Z]/.test(operation)) return (handler: Handler) => listen(plugin, operation, handler)
      return (...args: unknown[]) => plugin[operation]({ args }).then((answer) => answer?.value)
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

/** Ends a subscription that a plugin hands over only later. */
export function stopper(subscription: Promise<{ remove(): Promise<void> }>) {
  return () => void subscription.then((handle) => handle.remove())
}
