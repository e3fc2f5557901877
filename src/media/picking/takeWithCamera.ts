import { pages } from '@/framework/navigation/pageStack'
import { camera } from '@/platform/camera'
import { ensureCameraPermission } from './mediaPermissions'
import { PickedMediaFile } from './PickedMediaFile'

interface CameraOptions {
  /** How many seconds a video may take; 0 allows pictures only. */
  longestVideo?: number
  /** What the user is told who is asked for the permission: "以便用于…". */
  purpose?: string
}

/** Gives the picture or video that the user takes, or none. */
export async function takeWithCamera({ longestVideo = 0, purpose }: CameraOptions = {}) {
  if (!(await ensureCameraPermission(purpose))) return []
  const asset = await camera.openCameraPicker(async () => {
    const { default: CameraPage } = await import('../camera/CameraPage.vue')
    const file = await pages.show(CameraPage, { longestVideo }, 'slowFade').result
    return (file as File | undefined) ?? null
  })
  return asset ? [new PickedMediaFile(asset)] : []
}
