import { reactive } from 'vue'
import type { Asset } from '@/platform/camera'
import { compressPicture } from '@/platform/compressPicture'
import { files } from '@/platform/files'
import { videoFrame } from '@/platform/mediaElements'
import { Uploader, type StoredFile, type UploadOptions } from '../upload/uploader'

/** A picture or video that the user has picked from the album or taken. */
export class PickedMediaFile {
  /**
   * Of a picture the smaller copy, of a video the picture it begins with. The file itself when neither could be
   * made, and "" until that is known. Tiles show this: a photo as the camera took it costs some fifty megabytes.
   */
  thumbnailPath = ''
  private resolving?: Promise<string>
  private storing?: Promise<StoredFile>

  constructor(readonly asset: Asset) {
    return reactive(this) as this
  }

  get filePath() {
    return this.asset.path
  }

  get isVideo() {
    return this.asset.type === 'video'
  }

  get displayPath() {
    return this.thumbnailPath
  }

  /** Gives `thumbnailPath` once it is known. */
  resolve() {
    return (this.resolving ??= this.makeThumbnail())
  }

  private async makeThumbnail() {
    const make = this.isVideo ? videoFrame : compressPicture
    const made = await make(this.filePath).catch(() => null)
    return (this.thumbnailPath = made ?? this.filePath)
  }

  /** Uploads the video, or the smaller copy of the picture, unless that has been done. */
  upload(options?: UploadOptions) {
    return (this.storing ??= this.store(options))
  }

  private async store(options?: UploadOptions) {
    try {
      return await Uploader.uploadFile(this.isVideo ? this.filePath : await this.resolve(), options)
    } catch (error) {
      this.storing = undefined
      throw error
    }
  }

  /** Sets the memory free once nothing shows or uploads the file any more. */
  async release() {
    files.remove(this.filePath)
    if (this.resolving) files.remove(await this.resolving)
  }
}
