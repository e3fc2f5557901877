import { reactive } from 'vue'
import { reportError } from '@/framework/reportError'
import type { PickedMediaFile } from '../picking/PickedMediaFile'

let lastId = 0

/** A picture of a form. One that the user has picked is uploaded at once, while it is already shown. */
export class EditorPicture {
  readonly id = ++lastId

  private constructor(
    /** None for a picture from the server. */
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

  /** Where the picture is stored; null until it is. */
  get pictureUrl() {
    return this.onServer?.pictureUrl ?? this.file?.stored?.imgUrl ?? null
  }

  get pictureName() {
    return this.onServer?.pictureName ?? this.file?.stored?.imgName ?? null
  }

  /** Shown in place of the stored picture; "" for one from the server. */
  get localPreview() {
    return this.file?.displayPath ?? ''
  }

  /** What a form that is compared with its beginning knows of the picture. */
  toJSON() {
    return this.id
  }

  /** The picture is no longer part of the form. */
  discard() {
    void this.file?.release()
  }
}

/**
 * The pictures of a form as they are stored, in their order, once all of them are. One that has failed is tried again.
 * Meanwhile the user may still add some, and take out one that takes too long.
 */
export async function storedPictures(inForm: () => EditorPicture[]) {
  while (inForm().some(({ pictureUrl }) => pictureUrl === null)) {
    const pictures = inForm()
    try {
      await Promise.all(pictures.map(({ file }) => file?.upload()))
    } catch (error) {
      if (pictures.every((picture) => inForm().includes(picture))) throw error
    }
  }
  return inForm().map(({ pictureUrl, pictureName }) => ({ pictureUrl: pictureUrl!, pictureName }))
}
