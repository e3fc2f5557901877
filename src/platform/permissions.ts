/*
 * Tells the status of permissions and requests them, from the browser's own API or from a native
 * plugin on a phone. Both variants translate their platform's states into `PermissionStatus`: what
 * can still be asked for becomes "denied", and what was refused becomes "permanentlyDenied". Kinds
 * that need no permission count as granted.
 */
import { registerPlugin, type PermissionState } from '@capacitor/core'
import { device } from './device'
import { onPhone } from './phone'
import { standIn } from './standIn'

export type PermissionKind =
  | 'notification'
  | 'camera'
  | 'microphone'
  | 'photos'
  | 'storage'
  | 'location'
  | 'locationWhenInUse'
  /** The other two accept an approximate position. */
  | 'preciseLocation'

/** The app can request a "denied" permission again, but not a "permanentlyDenied" one. */
export type PermissionStatus =
  'denied' | 'granted' | 'restricted' | 'limited' | 'permanentlyDenied' | 'provisional'

interface Permissions {
  status(kind: PermissionKind): Promise<PermissionStatus>
  request(kind: PermissionKind): Promise<PermissionStatus>
  openAppSettings(): Promise<void>
  openLocationSettings(): Promise<void>
}

export const permissions: Permissions = onPhone ? phonePermissions() : browserPermissions()

/** `phone.permissions.camera = 'denied'` overrides the browser's own status. */
function browserPermissions(): Permissions {
  const { state, respond } = standIn<{ [kind in PermissionKind]?: PermissionStatus }>('permissions', {})
  // Looks into `state` each time, so an override works at once, even after the first call.
  const status = async (kind: PermissionKind) => state[kind] ?? statusInBrowser(kind)
  const opens = (page: string) => () => console.info(`permissions: the ${page} settings open`)
  return {
    status,
    request: (kind) =>
      respond('request', async () => {
        // An override also answers requests, without any prompt.
        if (state[kind]) return state[kind]
        // A computer without a camera or microphone fails with "NotFoundError" and counts as
        // granted, so that the app can go on. After a refusal or any other error, the browser's
        // status decides.
        const isMissing = await askInBrowser(kind).catch(({ name }) => name === 'NotFoundError')
        return isMissing ? 'granted' : status(kind)
      }),
    openAppSettings: () => respond('openAppSettings', opens('app')),
    openLocationSettings: () => respond('openLocationSettings', opens('location')),
  }
}

/**
 * Kinds that are missing here, such as "photos" and "preciseLocation", are always granted in a
 * browser, unless overridden.
 */
const browserNames: { [kind in PermissionKind]?: PermissionName } = {
  notification: 'notifications',
  camera: 'camera',
  microphone: 'microphone',
  location: 'geolocation',
  locationWhenInUse: 'geolocation',
}

async function statusInBrowser(kind: PermissionKind): Promise<PermissionStatus> {
  const name = browserNames[kind]
  if (!name || !globalThis.navigator?.permissions) return 'granted'
  // The query rejects names that a browser doesn't know. They count as not asked yet, and so as
  // "denied".
  const { state } = await navigator.permissions.query({ name }).catch(() => ({ state: 'prompt' as const }))
  return ({ granted: 'granted', prompt: 'denied', denied: 'permanentlyDenied' } as const)[state]
}

async function askInBrowser(kind: PermissionKind) {
  const name = browserNames[kind]
  if (name === 'notifications') {
    // The user can ignore a browser's prompt, and the promise then stays pending.
    const timeout = new Promise((resolve) => setTimeout(resolve, 5000))
    await Promise.race([Notification.requestPermission(), timeout])
  }
  if (name === 'geolocation') {
    // Success and failure both resolve, because only the prompt matters here. `request` reads the
    // status afterwards.
    await new Promise<unknown>((resolve) => navigator.geolocation.getCurrentPosition(resolve, resolve))
  }
  if (name === 'camera' || name === 'microphone') {
    const wanted = { video: name === 'camera', audio: name === 'microphone' }
    const stream = await navigator.mediaDevices.getUserMedia(wanted)
    // The stream was only needed for the prompt. Without stopping it, the camera or microphone
    // would stay on.
    stream.getTracks().forEach((track) => track.stop())
  }
}

type Named = 'notification' | 'camera' | 'microphone' | 'location' | 'roughLocation'
type States = Record<Named, PermissionState>

interface NativePermissions {
  checkPermissions(): Promise<States>
  requestPermissions(wanted: { permissions: Named[] }): Promise<States>
  openAppSettings(): Promise<void>
  openLocationSettings(): Promise<void>
}

function phonePermissions(): Permissions {
  const native = registerPlugin<NativePermissions>('Permissions')
  return {
    status: async (kind) => statusIn(await native.checkPermissions(), kind),
    async request(kind) {
      const name = nameOf(kind)
      if (!name) return 'granted'
      // Before Android 13 this permission doesn't exist, and requesting it would never return.
      const isAsked = name !== 'notification' || (await device.deviceInfo()).apiLevel >= 33
      // Where asking is impossible, the current state answers instead. The API level is only
      // looked up for notifications.
      const states = isAsked ? native.requestPermissions({ permissions: [name] }) : native.checkPermissions()
      return statusIn(await states, kind)
    },
    openAppSettings: () => native.openAppSettings(),
    openLocationSettings: () => native.openLocationSettings(),
  }
}

/** Photos and storage need no permission, because the system's picker only returns what the user selects. */
function nameOf(kind: PermissionKind): Named | null {
  if (kind === 'photos' || kind === 'storage') return null
  // Both kinds request the same native permission as "location". Only `statusIn` tells them apart.
  return kind === 'locationWhenInUse' || kind === 'preciseLocation' ? 'location' : kind
}

/**
 * If the user allows just the approximate position, `roughLocation` is granted and `location` is
 * denied. "location" and "locationWhenInUse" are then "granted", but "preciseLocation" is
 * "permanentlyDenied".
 */
function statusIn(states: States, kind: PermissionKind): PermissionStatus {
  const name = nameOf(kind)
  const isRoughEnough = name === 'location' && kind !== 'preciseLocation'
  const state = name && states[isRoughEnough ? 'roughLocation' : name]
  if (!state || state === 'granted') return 'granted'
  // The remaining states are Capacitor's "prompt" and "prompt-with-rationale", after which the
  // system can still ask.
  return state === 'denied' ? 'permanentlyDenied' : 'denied'
}
