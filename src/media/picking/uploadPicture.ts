import { showProgress } from '@/framework/overlays/loading'
import { pages } from '@/framework/navigation/pageStack'
import { Uploader } from '../upload/uploader'
import { showMediaSourceSheet } from './pickMedia'

/** Returns null if the user cancels. */
export async function uploadPicture(purpose?: string) {
  const [picture] = await showMediaSourceSheet(1, purpose)
  if (!picture) return null
  const page = pages.current
  const endProgress = showProgress(0, '上传中')
  try {
    const smaller = await picture.resolve()
    return page?.isOpen ? await Uploader.uploadFile(smaller, { page }) : null
  } finally {
    endProgress()
    void picture.release()
  }
}
