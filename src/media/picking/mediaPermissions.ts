import { showConfirmDialog } from '@/framework/overlays/showConfirmDialog'
import { device } from '@/platform/device'
import { permissions, type PermissionKind, type PermissionStatus } from '@/platform/permissions'

/** `limited` means that the user has selected the accessible pictures. */
const isGranted = (status: PermissionStatus) => status === 'granted' || status === 'limited'

/** After a refusal, the permission can only be granted in the settings. */
async function ensurePermission(kind: PermissionKind, explanation: string) {
  if (isGranted(await permissions.status(kind))) return true
  if (!(await showConfirmDialog(explanation))) return false
  if (isGranted(await permissions.request(kind))) return true
  await permissions.openAppSettings()
  return false
}

export const ensureCameraPermission = (purpose = '拍摄您的用户头像') =>
  ensurePermission('camera', `我们需要您的同意才能使用相机，以便用于${purpose}`)

export const ensurePhotoPermission = async (purpose = '展示您的用户头像') =>
  ensurePermission(await photoPermissionKind(), `我们需要您的同意才能访问您的照片，以便用于${purpose}`)

export const ensureMicrophonePermission = (purpose = '发送语音消息') =>
  ensurePermission('microphone', `我们需要您的同意才能使用麦克风，以便用于${purpose}`)

export async function photoPermissionKind(): Promise<PermissionKind> {
  const { apiLevel } = await device.deviceInfo()
  return apiLevel > 32 ? 'photos' : 'storage'
}
