import { reportError } from '@/framework/reportError'
import { showToast } from '@/framework/overlays/toasts'
import { downloadPicture, saveToGallery } from '@/platform/gallery'

export async function downloadAndSavePicture(address: string) {
  try {
    await saveToGallery(await downloadPicture(address))
    showToast('图片已保存')
  } catch (error) {
    reportError(error)
    showToast('保存失败')
  }
}
