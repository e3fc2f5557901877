import { reactive } from 'vue'
import type { Asset } from '@/platform/camera'
import { compressPicture } from '@/platform/compressPicture'
import { files } from '@/platform/files'
import { videoFrame } from '@/platform/mediaElements'

/** A picture or video that the user has picked from the album or taken. */
export class PickedMediaFile {
  /**
   * Of a picture the smaller copy, which is the one to upload; of a video the picture it begins with. The file
   * itself when neither could be made, and "" until that is known.
   */
  thumbnailPath = ''
  private resolving?: Promise<string>

  constructor(readonly asset: Asset) {
    return reactive(this) as this
  }

  get filePath() {
    return this.asset.path
  }

  get isVideo() {
    return this.asset.type === 'video'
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

  /** Sets the memory free once nothing shows or uploads the file any more. */
  async release() {
    files.remove(this.filePath)
    if (this.resolving) files.remove(await this.resolving)
  }
}
