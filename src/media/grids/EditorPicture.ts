import { reactive } from 'vue'
import { reportError } from '@/framework/reportError'
import type { PickedMediaFile } from '../picking/PickedMediaFile'

let lastId = 0

/** Picked pictures are uploaded immediately. */
export class EditorPicture {
  readonly id = ++lastId

  private constructor(
    readonly file: PickedMediaFile | null,
    private readonly onServer: { pictureUrl: string; pictureName: string | null } | null = null,
  ) {
    return reactive(this) as this
  }

  static stored(pictureUrl: string, pictureName: string | null = null) {
    return new EditorPicture(null, { pictureUrl, pictureName })
  }

  static picked(file: PickedMediaFile) {
    file.upload().catch(reportError)
    return new EditorPicture(file)
  }

  get pictureUrl() {
    return this.onServer?.pictureUrl ?? this.file?.stored?.imgUrl ?? null
  }

  get pictureName() {
    return this.onServer?.pictureName ?? this.file?.stored?.imgName ?? null
  }

  /** Local path of the thumbnail. "" until it is ready, and for a picture from the server. */
  get localPreview() {
    return this.file?.displayPath ?? ''
  }

  /** Forms compare their entries as JSON to detect changes. */
  toJSON() {
    return this.id
  }

  discard() {
    void this.file?.release()
  }
}

/** Retries failed uploads. The user can change the pictures meanwhile, so `getPictures` is called again. */
export async function storedPictures(getPictures: () => EditorPicture[]) {
  while (getPictures().some(({ pictureUrl }) => pictureUrl === null)) {
    const pictures = getPictures()
    try {
      await Promise.all(pictures.map(({ file }) => file?.upload()))
    } catch (error) {
      if (pictures.every((picture) => getPictures().includes(picture))) throw error
    }
  }
  return getPictures().map(({ pictureUrl, pictureName }) => ({ pictureUrl: pictureUrl!, pictureName }))
}
