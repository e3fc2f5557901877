import type { PageRoute } from '@/framework/navigation/pageRoute'
import { pages } from '@/framework/navigation/pageStack'
import { apiGet } from '@/net/apiClient'
import { ApiFailure } from '@/net/apiErrors'
import { buildSettings } from '@/data/buildSettings'
import { debugPrint, logError } from '@/data/log'
import { showProgress } from '@/framework/overlays/loading'
import { showErrorToast } from '@/framework/overlays/toasts'
import { record, required, text, type RecordOf } from '@/data/records'
import { files } from '@/platform/files'
import { upload } from '@/platform/upload'

/** Some requests expect the name instead of the address. */
export const StoredFile = record({ imgUrl: required(text), imgName: text })
export type StoredFile = RecordOf<typeof StoredFile>

interface UploadOptions {
  /** Also cancels the upload when the page closes. */
  showProgress?: boolean
  /** Default: the current page. */
  page?: PageRoute
  onProgress?(fraction: number): void
  /** Ignored if `showProgress` is on. */
  signal?: AbortSignal
}

/** Each file needs its own token. */
const fetchUploadToken = () => apiGet('/v2/qiniu/upToken').then(String)

export const Uploader = {
  /** Rejects after showing a toast. */
  async uploadFile(path: string, options: UploadOptions = {}): Promise<StoredFile> {
    const { showProgress: isShown = true, page = pages.current, onProgress } = options
    const signal = isShown ? endOf(page) : options.signal
    let endProgress = () => {}
    const report = (fraction: number) => {
      if (signal?.aborted) return
      if (isShown) endProgress = showProgress(fraction, '上传中', page)
      onProgress?.(fraction)
    }
    report(0)
    try {
      const token = await fetchUploadToken()
      return await store(path, token, report, signal)
    } finally {
      endProgress()
    }
  },
}

function endOf(page?: PageRoute) {
  const end = new AbortController()
  void page?.result.then(() => end.abort())
  return end.signal
}

async function store(
  path: string,
  token: string,
  onProgress: (fraction: number) => void,
  signal?: AbortSignal,
) {
  try {
    const settings = { host: buildSettings.uploadUrl, token, onProgress, signal }
    const stored = await upload.put(files.read(path), settings)
    debugPrint(`hash ${stored.hash}  key ${stored.key}  rawData ${JSON.stringify(stored)}`)
    return StoredFile.fromJson(stored)
  } catch (error) {
    const message = signal?.aborted ? '上传取消' : '上传失败'
    logError(`${message}: ${error}`)
    if (!signal?.aborted) showErrorToast(message)
    throw new ApiFailure({ code: 'upload', message })
  }
}
