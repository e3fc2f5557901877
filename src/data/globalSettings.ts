import { shallowReactive } from 'vue'

/** What the whole app reads without waiting. Start-up fills it in; until then each value is empty. */
export const globalSettings = shallowReactive({
  /** In upper case, as "PROD". */
  environmentName: '',
  isProduction: false,
  apiBaseUrl: '',
  socketUrl: '',
  chatAppId: '',
  maintenanceBaseUrl: '',
  /** Follows the stored access token. */
  globalNotLoggedIn: true,
  /** The server no longer accepts the stored tokens. The user has the choice to sign in again or to go on as a guest. */
  hasSessionEnded: false,
  deviceId: '',
  packageInfo: null as { version: string } | null,
  installChannel: '',
  /** The key of the last link or lesson sign-in, which goes out with every request. */
  linkSecretKey: null as string | null,
})
