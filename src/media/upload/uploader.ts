import { apiGet } from '@/net/apiClient'
import { ApiFailure } from '@/net/apiErrors'
import { buildSettings } from '@/data/buildSettings'
import { debugPrint, logError } from '@/data/log'
import { hideLoading, showErrorToast, showProgress } from '@/net/overlay'
import { record, required, text, type RecordOf } from '@/data/records'
import { files } from '@/platform/files'
import { upload } from '@/platform/upload'

/** A file in the cloud storage: its address, and the name that some requests take in place of it. */
export const StoredFile = record({ imgUrl: required(text), imgName: text })
export type StoredFile = RecordOf<typeof StoredFile>

export interface UploadOptions {
  /** Shows how far it has come, over the whole app. */
  showProgress?: boolean
  onProgress?(fraction: number): void
  signal?: AbortSignal
}

/** The back end permits one file at a time. */
export const fetchUploadToken = () => apiGet('/v2/qiniu/upToken').then(String)

export const Uploader = {
  /** Stores a local file. When it fails the user has been told. */
  async uploadFile(path: string, options: UploadOptions = {}): Promise<StoredFile> {
    const { showProgress: isShown = true, onProgress, signal } = options
    if (signal?.aborted) throw new ApiFailure({ code: 'upload', message: '上传取消' })
    const report = (fraction: number) => {
      if (isShown) showProgress(fraction, '上传中')
      onProgress?.(fraction)
    }
    report(0)
    try {
      const token = await fetchUploadToken()
      return await store(path, token, report, signal)
    } finally {
      if (isShown) hideLoading()
    }
  },
}

async function store(
  path: string,
  token: string,
  onProgress: (fraction: number) => void,
  signal?: AbortSignal,
) {
  try {
    const name = path.replace(/^.*\//, '')
    const settings = { host: buildSettings.uploadUrl, token, name, onProgress, signal }
    const stored = await upload.put(await files.read(path), settings)
    debugPrint(`hash ${stored.hash}  key ${stored.key}  rawData ${JSON.stringify(stored)}`)
    return StoredFile.fromJson(stored)
  } catch (error) {
    const message = signal?.aborted ? '上传取消' : '上传失败'
    logError(`${message}: ${error}`)
    showErrorToast(message)
    throw new ApiFailure({ code: 'upload', message })
  }
}
