import { App } from '@capacitor/app'
import { onPhone } from './phone'
import { standIn } from './standIn'

interface Device {
  packageInfo(): Promise<{ version: string }>
  /** A short touch feedback. */
  mediumImpact(): Promise<void>
}

export const device: Device = onPhone
  ? {
      packageInfo: () => App.getInfo(),
      mediumImpact: async () => void navigator.vibrate?.(20),
    }
  : browserDevice()

function browserDevice(): Device {
  const { state: phone, answer } = standIn('device', { version: '1.0.0' })
  return {
    packageInfo: () => answer('packageInfo', () => ({ version: phone.version })),
    mediumImpact: async () => void navigator.vibrate?.(20),
  }
}
