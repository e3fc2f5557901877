import { showProgress } from '@/framework/overlays/loading'
import { Uploader } from '../upload/uploader'
import { showMediaSourceSheet } from './pickMedia'

/** Lets the user pick or take a picture and stores it. None when the user backs out. */
export async function uploadPicture(purpose?: string) {
  const [picture] = await showMediaSourceSheet(1, purpose)
  if (!picture) return null
  try {
    showProgress(0, '上传中')
    return await Uploader.uploadFile(await picture.resolve())
  } finally {
    void picture.release()
  }
}
