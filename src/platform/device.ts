import { App } from '@capacitor/app'
import { onPhone, phoneService } from './phone'
import { standIn } from './standIn'

interface Device {
  /** The level of Android's interfaces. */
  deviceInfo(): Promise<{ apiLevel: number }>
  packageInfo(): Promise<{ version: string }>
  /** A short touch feedback. */
  mediumImpact(): Promise<void>
}

export const device: Device = onPhone
  ? {
      deviceInfo: () => phoneService<Device>('Device').deviceInfo(),
      packageInfo: () => App.getInfo(),
      mediumImpact: async () => void navigator.vibrate?.(20),
    }
  : browserDevice()

function browserDevice(): Device {
  const { state: phone, answer } = standIn('device', { version: '1.0.0', apiLevel: 35 })
  return {
    deviceInfo: () => answer('deviceInfo', () => ({ apiLevel: phone.apiLevel })),
    packageInfo: () => answer('packageInfo', () => ({ version: phone.version })),
    mediumImpact: async () => void navigator.vibrate?.(20),
  }
}
