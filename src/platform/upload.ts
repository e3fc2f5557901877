import { standIn } from './standIn'
import { send } from './uploadRequest'

/** Target in Qiniu's cloud storage. */
interface Upload {
  host: string
  token: string
  onProgress?(fraction: number): void
  signal?: AbortSignal
}

interface StoredObject {
  key?: string
  hash?: string
  [key: string]: unknown
}

const partSize = 4 * 1024 * 1024
const { respond } = standIn('upload', {})

/** Sends large files in parts, so that a lost connection only affects one part. */
export const upload = {
  put: (file: File, settings: Upload): Promise<StoredObject> =>
    respond('put', () => (file.size > partSize ? putParts(file, settings) : putWhole(file, settings))),
}

function putWhole(file: File, { host, token, ...watch }: Upload): Promise<StoredObject> {
  const body = new FormData()
  body.append('token', token)
  body.append('file', file)
  return send({ method: 'POST', address: `${host}/`, body, ...watch })
}

async function putParts(file: File, { host, token, onProgress, signal }: Upload) {
  const always = { headers: { Authorization: `UpToken ${token}` }, signal }
  const uploads = `${host}/buckets/${bucketOf(token)}/objects/~/uploads`
  const { uploadId } = await send<{ uploadId: string }>({ method: 'POST', address: uploads, ...always })
  const address = `${uploads}/${uploadId}`

  const parts: { partNumber: number; etag: string }[] = []
  for (let start = 0; start < file.size; start += partSize) {
    const body = file.slice(start, start + partSize, 'application/octet-stream')
    const partNumber = parts.length + 1
    const { etag } = await send<{ etag: string }>({
      method: 'PUT',
      address: `${address}/${partNumber}`,
      body,
      onProgress: (fraction) => onProgress?.((start + fraction * body.size) / file.size),
      ...always,
    })
    parts.push({ partNumber, etag })
  }
  const list = { parts, fname: file.name, mimeType: file.type }
  const body = new Blob([JSON.stringify(list)], { type: 'application/json' })
  return send<StoredObject>({ method: 'POST', address, body, ...always })
}

/** The token ends with its policy, whose scope is "bucket" or "bucket:key". */
function bucketOf(token: string) {
  const policy = token.split(':')[2].replaceAll('-', '+').replaceAll('_', '/')
  return String(JSON.parse(atob(policy)).scope).split(':')[0]
}
