import { onPhone, phoneService } from './phone'
import { standIn } from './standIn'

interface Permissions {
  openLocationSettings(): Promise<void>
}

export const permissions: Permissions = onPhone
  ? phoneService<Permissions>('Permissions')
  : browserPermissions()

function browserPermissions(): Permissions {
  const { answer } = standIn('permissions', {})
  return {
    openLocationSettings: () =>
      answer('openLocationSettings', () => console.info('permissions: the location settings open')),
  }
}
