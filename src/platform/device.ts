import { App } from '@capacitor/app'
import { onPhone, phoneService } from './phone'
import { standIn } from './standIn'

interface Device {
  /** The level of Android's interfaces. */
  deviceInfo(): Promise<{ apiLevel: number }>
  androidId(): Promise<string>
  packageInfo(): Promise<{ version: string }>
  /** Where the app was installed from, as its package says. */
  installChannel(): Promise<string | null>
  /** A short touch feedback. */
  mediumImpact(): Promise<void>
}

export const device: Device = onPhone ? phoneDevice() : browserDevice()

function phoneDevice(): Device {
  const native = phoneService<Device>('Device')
  return {
    deviceInfo: () => native.deviceInfo(),
    androidId: () => native.androidId(),
    packageInfo: () => App.getInfo(),
    installChannel: () => native.installChannel(),
    mediumImpact: async () => void navigator.vibrate?.(20),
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
    mediumImpact: async () => void navigator.vibrate?.(20),
  }
}
