import { shallowReactive } from 'vue'

/** Set during the start. */
export const globalSettings = shallowReactive({
  /** In upper case, such as "PROD". */
  environmentName: '',
  isProduction: false,
  apiBaseUrl: '',
  socketUrl: '',
  chatAppId: '',
  maintenanceBaseUrl: '',
  globalNotLoggedIn: true,
  /** The server has rejected the stored tokens. The user can sign in again or continue as a guest. */
  hasSessionEnded: false,
  deviceId: '',
  packageInfo: null as { version: string } | null,
  installChannel: '',
  /** From the last link or lesson sign-in. Sent as a header of every request. */
  linkSecretKey: null as string | null,
})
