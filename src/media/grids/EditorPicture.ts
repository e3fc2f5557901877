import { reactive } from 'vue'
import { reportError } from '@/framework/reportError'
import type { PickedMediaFile } from '../picking/PickedMediaFile'

let lastId = 0

/** A picture of a form. One that the user has picked is uploaded at once, while it is already shown. */
export class EditorPicture {
  readonly id = ++lastId
  /** Where the picture is stored; null until it is. */
  pictureUrl: string | null = null
  pictureName: string | null = null
  /** How much of it has been uploaded, from 0 to 1. */
  progress = 0
  hasFailed = false
  private readonly cancelling = new AbortController()

  private constructor(private readonly file?: PickedMediaFile) {
    return reactive(this) as this
  }

  static stored(pictureUrl: string, pictureName: string | null = null) {
    return Object.assign(new EditorPicture(), { pictureUrl, pictureName })
  }

  static picked(file: PickedMediaFile) {
    const picture = new EditorPicture(file)
    picture.upload().catch(reportError)
    return picture
  }

  /** Shown in place of the stored picture; "" for one from the server. */
  get localPreview() {
    return this.file?.displayPath ?? ''
  }

  /** Ends when the picture is stored. One that has failed is tried again. */
  async upload() {
    if (this.pictureUrl !== null || !this.file) return
    this.hasFailed = false
    try {
      const { imgUrl, imgName } = await this.file.upload({
        showProgress: false,
        onProgress: (fraction) => (this.progress = fraction),
        signal: this.cancelling.signal,
      })
      this.pictureUrl = imgUrl
      this.pictureName = imgName
    } catch (error) {
      this.hasFailed = true
      throw error
    }
  }

  /** The picture is no longer part of the form. */
  discard() {
    this.cancelling.abort()
    void this.file?.release()
  }
}

/** The pictures of a form as they are stored, in their order, once all of them are. */
export async function storedPictures(pictures: EditorPicture[]) {
  await Promise.all(pictures.map((picture) => picture.upload()))
  return pictures.map(({ pictureUrl, pictureName }) => ({ pictureUrl: pictureUrl!, pictureName }))
}
