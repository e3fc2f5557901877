import { App } from '@capacitor/app'
import { Device as Phone } from '@capacitor/device'
import { onPhone } from './phone'
import { standIn } from './standIn'

interface Device {
  deviceInfo(): Promise<{ apiLevel: number }>
  androidId(): Promise<string>
  packageInfo(): Promise<{ version: string }>
  installChannel(): Promise<string | null>
  mediumImpact(): Promise<void>
  /** In milliseconds. */
  vibrate(duration: number): Promise<void>
  copyText(text: string): Promise<void>
}

const vibrate = async (duration: number) => void navigator.vibrate?.(duration)
const mediumImpact = () => vibrate(20)

/** Falls back to a copy event, because a phone's web view can deny access to the clipboard. */
async function copyText(text: string) {
  try {
    await navigator.clipboard.writeText(text)
  } catch {
    const setData = (event: ClipboardEvent) => {
      event.clipboardData!.setData('text/plain', text)
      event.preventDefault()
    }
    document.addEventListener('copy', setData)
    const hasCopied = document.execCommand('copy')
    document.removeEventListener('copy', setData)
    if (!hasCopied) throw new Error('nothing was copied')
  }
}

export const device: Device = onPhone ? phoneDevice() : browserDevice()

function phoneDevice(): Device {
  return {
    deviceInfo: async () => ({ apiLevel: (await Phone.getInfo()).androidSDKVersion ?? 0 }),
    androidId: async () => (await Phone.getId()).identifier,
    packageInfo: () => App.getInfo(),
    installChannel: async () => import.meta.env.VITE_INSTALL_CHANNEL ?? null,
    mediumImpact,
    vibrate,
    copyText,
  }
}

function browserDevice(): Device {
  const { state: phone, respond } = standIn('device', {
    apiLevel: 35,
    androidId: 'browser',
    version: '1.0.0',
    channel: null as string | null,
  })
  return {
    deviceInfo: () => respond('deviceInfo', () => ({ apiLevel: phone.apiLevel })),
    androidId: () => respond('androidId', () => phone.androidId),
    installChannel: () => respond('installChannel', () => phone.channel),
    packageInfo: () => respond('packageInfo', () => ({ version: phone.version })),
    mediumImpact,
    vibrate,
    copyText,
  }
}
