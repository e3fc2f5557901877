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
  /** For whoever has to know the house, and not only the quarter. */
  | 'preciseLocation'

/** What is only "denied" can still be asked for. */
export type PermissionStatus =
  'denied' | 'granted' | 'restricted' | 'limited' | 'permanentlyDenied' | 'provisional'

interface Permissions {
  status(kind: PermissionKind): Promise<PermissionStatus>
  /** Asks the user where that is possible; gives the status afterwards. */
  request(kind: PermissionKind): Promise<PermissionStatus>
  /** The app's own page in the phone's settings. */
  openAppSettings(): Promise<void>
  openLocationSettings(): Promise<void>
}

export const permissions: Permissions = onPhone ? phonePermissions() : browserPermissions()

/** `phone.permissions.camera = 'denied'` sets a status; without that it is the browser's own. */
function browserPermissions(): Permissions {
  const { state, answer } = standIn<{ [kind in PermissionKind]?: PermissionStatus }>('permissions', {})
  const status = async (kind: PermissionKind) => state[kind] ?? statusInBrowser(kind)
  const opens = (page: string) => () => console.info(`permissions: the ${page} settings open`)
  return {
    status,
    request: (kind) =>
      answer('request', async () => {
        if (state[kind]) return state[kind]
        const isMissing = await askInBrowser(kind).catch(({ name }) => name === 'NotFoundError')
        return isMissing ? 'granted' : status(kind)
      }),
    openAppSettings: () => answer('openAppSettings', opens('app')),
    openLocationSettings: () => answer('openLocationSettings', opens('location')),
  }
}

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
  // Not every browser tells of every permission.
  const { state } = await navigator.permissions.query({ name }).catch(() => ({ state: 'prompt' as const }))
  return ({ granted: 'granted', prompt: 'denied', denied: 'permanentlyDenied' } as const)[state]
}

/** A browser asks when the thing itself is wanted. Where there is no such thing, nothing forbids it. */
async function askInBrowser(kind: PermissionKind) {
  const name = browserNames[kind]
  if (name === 'notifications') {
    // Unlike a phone's, a browser's question can be overlooked.
    const overlooked = new Promise((resolve) => setTimeout(resolve, 5000))
    await Promise.race([Notification.requestPermission(), overlooked])
  }
  if (name === 'geolocation') {
    await new Promise<unknown>((resolve) => navigator.geolocation.getCurrentPosition(resolve, resolve))
  }
  if (name === 'camera' || name === 'microphone') {
    const wanted = { video: name === 'camera', audio: name === 'microphone' }
    const stream = await navigator.mediaDevices.getUserMedia(wanted)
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
      // Before Android 13 there is no such question, and none of the phone's answers would come.
      const isAsked = name !== 'notification' || (await device.deviceInfo()).apiLevel >= 33
      const states = isAsked ? native.requestPermissions({ permissions: [name] }) : native.checkPermissions()
      return statusIn(await states, kind)
    },
    openAppSettings: () => native.openAppSettings(),
    openLocationSettings: () => native.openLocationSettings(),
  }
}

/** The album is the phone's own, and gives only what the user picks there: it needs no permission. */
function nameOf(kind: PermissionKind): Named | null {
  if (kind === 'photos' || kind === 'storage') return null
  return kind === 'locationWhenInUse' || kind === 'preciseLocation' ? 'location' : kind
}

function statusIn(states: States, kind: PermissionKind): PermissionStatus {
  const name = nameOf(kind)
  // Who gives only the rough position has given one.
  const isRoughEnough = name === 'location' && kind !== 'preciseLocation'
  const state = name && states[isRoughEnough ? 'roughLocation' : name]
  if (!state || state === 'granted') return 'granted'
  return state === 'denied' ? 'permanentlyDenied' : 'denied'
}
