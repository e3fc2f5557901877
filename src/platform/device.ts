import { App } from '@capacitor/app'
import { Device as Phone } from '@capacitor/device'
import { onPhone } from './phone'
import { standIn } from './standIn'

interface Device {
  /** The level of Android's interfaces. */
  deviceInfo(): Promise<{ apiLevel: number }>
  androidId(): Promise<string>
  packageInfo(): Promise<{ version: string }>
  /** Where the app was installed from, as its build says. */
  installChannel(): Promise<string | null>
  /** A short touch feedback. */
  mediumImpact(): Promise<void>
  /** For so many milliseconds, where the phone can. */
  vibrate(duration: number): Promise<void>
  copyText(text: string): Promise<void>
}

// A web view does these itself.
const vibrate = async (duration: number) => void navigator.vibrate?.(duration)
const mediumImpact = () => vibrate(20)

/** A phone's web view may refuse a page the clipboard, but takes what a page gives it as the user copies. */
async function copyText(text: string) {
  try {
    await navigator.clipboard.writeText(text)
  } catch {
    const give = (event: ClipboardEvent) => {
      event.clipboardData!.setData('text/plain', text)
      event.preventDefault()
    }
    document.addEventListener('copy', give)
    const hasCopied = document.execCommand('copy')
    document.removeEventListener('copy', give)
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
  const { state: phone, answer } = standIn('device', {
    apiLevel: 35,
    androidId: 'browser',
    version: '1.0.0',
    channel: null as string | null,
  })
  return {
    deviceInfo: () => answer('deviceInfo', () => ({ apiLevel: phone.apiLevel })),
    androidId: () => answer('androidId', () => phone.androidId),
    installChannel: () => answer('installChannel', () => phone.channel),
    packageInfo: () => answer('packageInfo', () => ({ version: phone.version })),
    mediumImpact,
    vibrate,
    copyText,
  }
}
