import { reactive } from 'vue'
import { showToast } from '@/framework/overlays/toasts'
import { ApiFailure } from '@/net/apiErrors'
import type { Asset } from '@/platform/camera'
import { compressPicture } from '@/platform/compressPicture'
import { compressVideo } from '@/platform/compressVideo'
import { files } from '@/platform/files'
import { measure, videoFrame } from '@/platform/mediaElements'
import { Uploader, type StoredFile } from '../upload/uploader'

export const unreadable = '无法识别的文件没有添加'

export interface StoredMedia extends StoredFile {
  /** First frame of a video. */
  coverUrl: string | null
}

export class PickedMediaFile {
  /** Empty until it is ready. Tiles show it, because a photo in full size takes about 50 MB of memory. */
  thumbnailPath = ''
  stored: StoredMedia | null = null
  uploadState: 'waiting' | 'running' | 'failed' | 'done' = 'waiting'
  /** From 0 to 1. */
  progress = 0

  private resolving?: Promise<string>
  private compressing?: Promise<string | null>
  private storing?: Promise<StoredMedia>
  private storedVideo?: StoredFile
  private readonly ending = new AbortController()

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

  /** Rejects for a broken photo, after a toast. */
  resolve() {
    return (this.resolving ??= this.makeThumbnail())
  }

  private async makeThumbnail() {
    const make = this.isVideo ? videoFrame : compressPicture
    const made = await make(this.filePath).catch(() => null)
    if (this.asset.needsCopy) await this.measureCopy(made)
    return (this.thumbnailPath = made ?? this.filePath)
  }

  private async measureCopy(copy: string | null) {
    if (copy) return void Object.assign(this.asset, await measure('image', files.addressOf(copy)!))
    if (!this.ending.signal.aborted) showToast(unreadable)
    throw new ApiFailure({ code: 'picture', message: unreadable })
  }

  /** Makes `upload` wait for a smaller copy of the video, and upload that. */
  compress() {
    const onProgress = (fraction: number) => (this.progress = fraction / 2)
    this.compressing ??= compressVideo(this.filePath, { onProgress, signal: this.ending.signal })
  }

  /** A retry doesn't upload the video twice. */
  upload() {
    return (this.storing ??= this.store())
  }

  private async store() {
    this.uploadState = 'running'
    this.progress = this.storedVideo ? 1 : 0
    try {
      this.stored = await (this.isVideo ? this.storeVideo() : this.storePicture())
      this.uploadState = 'done'
      return this.stored
    } catch (error) {
      this.storing = undefined
      this.uploadState = 'failed'
      throw error
    }
  }

  private async storePicture() {
    return { ...(await this.put(await this.resolve())), coverUrl: null }
  }

  private async storeVideo() {
    const copy = await this.compressing
    this.ending.signal.throwIfAborted()
    this.storedVideo ??= await this.put(copy ?? this.filePath)
    const cover = await this.resolve()
    const hasCover = cover !== this.filePath
    return { ...this.storedVideo, coverUrl: hasCover ? (await this.put(cover)).imgUrl : null }
  }

  private put(path: string) {
    const { progress } = this
    const onProgress = (fraction: number) =>
      (this.progress = Math.max(this.progress, progress + (1 - progress) * fraction))
    return Uploader.uploadFile(path, { showProgress: false, onProgress, signal: this.ending.signal })
  }

  async release() {
    this.ending.abort()
    files.remove(this.filePath)
    for (const copy of [this.resolving, this.compressing]) {
      const path = await copy?.catch(() => null)
      if (path) files.remove(path)
    }
  }
}
