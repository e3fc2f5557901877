interface UploadRequest {
  method: string
  address: string
  headers?: Record<string, string>
  body?: XMLHttpRequestBodyInit
  onProgress?(fraction: number): void
  signal?: AbortSignal
}

const retries = 5
/** Longest time without progress, in milliseconds. */
const longestSilence = 120_000

class Refused extends Error {
  constructor(readonly status: number) {
    super(`the storage answered ${status}`)
  }

  /** 579 means that the file has been stored anyway. */
  get isTemporary() {
    return this.status === 0 || (this.status >= 500 && this.status < 600 && this.status !== 579)
  }
}

export async function send<T>(request: UploadRequest): Promise<T> {
  for (let attempt = 1; ; attempt++) {
    try {
      return (await sendOnce(request)) as T
    } catch (error) {
      if (!(error instanceof Refused && error.isTemporary) || attempt > retries) throw error
      await new Promise((resolve) => setTimeout(resolve, 200 * 2 ** attempt))
    }
  }
}

/** Uses XMLHttpRequest, because `fetch` doesn't report the progress of an upload. */
const sendOnce = ({ method, address, headers = {}, body, onProgress, signal }: UploadRequest) =>
  new Promise<unknown>((resolve, reject) => {
    signal?.throwIfAborted()
    const request = new XMLHttpRequest()
    const cancel = () => request.abort()
    signal?.addEventListener('abort', cancel)
    let silence = setTimeout(cancel, longestSilence)
    request.open(method, address)
    request.responseType = 'json'
    Object.entries(headers).forEach(([name, value]) => request.setRequestHeader(name, value))
    request.upload.onprogress = ({ loaded, total }) => {
      clearTimeout(silence)
      silence = setTimeout(cancel, longestSilence)
      onProgress?.(loaded / total)
    }
    request.onloadend = () => {
      clearTimeout(silence)
      signal?.removeEventListener('abort', cancel)
      if (request.status === 200) resolve(request.response)
      else reject(signal?.aborted ? signal.reason : new Refused(request.status))
    }
    request.send(body)
  })
