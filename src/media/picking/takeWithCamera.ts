import { pages } from '@/framework/navigation/pageStack'
import { camera } from '@/platform/camera'
import { ensureCameraPermission } from './mediaPermissions'
import { PickedMediaFile } from './PickedMediaFile'

/** Gives the picture or video that the user takes, or none. */
export async function takeWithCamera(mayRecord = false): Promise<PickedMediaFile[]> {
  if (!(await ensureCameraPermission())) return []
  const asset = await camera.openCameraPicker(async () => {
    const { default: CameraPage } = await import('../camera/CameraPage.vue')
    const file = await pages.show(CameraPage, { mayRecord }, 'slowFade').result
    return (file as File | undefined) ?? null
  })
  return asset ? [new PickedMediaFile(asset)] : []
}
