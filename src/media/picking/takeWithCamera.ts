import { pages } from '@/framework/navigation/pageStack'
import { camera } from '@/platform/camera'
import { ensureCameraPermission } from './mediaPermissions'
import { PickedMediaFile } from './PickedMediaFile'

interface CameraOptions {
  /** In seconds. 0 allows only pictures. */
  longestVideo?: number
  /** Ends the explanation of the permission request: "以便用于…". */
  purpose?: string
}

export async function takeWithCamera({ longestVideo = 0, purpose }: CameraOptions = {}) {
  if (!(await ensureCameraPermission(purpose))) return []
  const asset = await camera.openCameraPicker(async () => {
    const { default: CameraPage } = await import('../camera/CameraPage.vue')
    const file = await pages.show(CameraPage, { longestVideo }, 'slowFade').result
    return (file as File | undefined) ?? null
  })
  return asset ? [new PickedMediaFile(asset)] : []
}
