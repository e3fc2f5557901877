/*
 * Takes in files, either as one form or in numbered parts, and serves them from memory. Both ways
 * end in keep, which stores the bytes under a new name and reports their address. For parts the
 * client first requests an upload id, then puts the parts under it and finally completes it.
 */
import { createHash, randomUUID } from 'node:crypto'
import { Raw, signedIn, type Call, type Routes } from '../routes.ts'
import { inWorld } from '../world.ts'

interface StoredFile {
  bytes: Buffer
  type: string
}

const filesOf = inWorld(() => new Map<string, StoredFile>())

const json = (body: object, status = 200) => new Raw(JSON.stringify(body), undefined, status)
/**
 * The base64url alphabet has no colon, so the colons of a token can only be its separators.
 */
const encode = (value: string) => Buffer.from(value).toString('base64url')
const newToken = () => `sample:${encode(randomUUID())}:${encode(JSON.stringify({ scope: 'media' }))}`
/**
 * A missing token turns into the text "null" or "undefined", which doesn't fit the pattern.
 */
const isToken = (token: unknown) => /^sample:[\w-]+:[\w-]+$/.test(String(token))

/** Keeps the file's extension: the app tells pictures and videos apart by it. */
function keep({ world, origin }: Call, bytes: Buffer, { name, type }: Pick<File, 'name' | 'type'>) {
  // "clip.mp4" becomes a random id plus ".mp4"; a name without an extension leaves the bare id.
  const imgName = randomUUID() + (/\.\w+$/.exec(name) ?? '')
  filesOf(world).set(imgName, { bytes, type })
  const hash = createHash('sha1').update(bytes).digest('hex')
  return json({ key: imgName, hash, imgName, imgUrl: `${origin}/api/qiniu/files/${imgName}` })
}

/** Supports range requests, which browsers need to seek in videos. */
function serve({ world, path, headers }: Call) {
  const file = filesOf(world).get(path.replace(/^.*\//, ''))
  if (!file) return json({ error: 'Document not found' }, 404)
  const { bytes, type } = file
  // Only a single range with a start is recognised; "bytes=-500" gets the whole file. The start
  // stays text, so "0" is truthy and counts as given.
  const [, from, to] = /^bytes=(\d+)-(\d*)$/.exec(headers.range ?? '') ?? []
  if (!from) return new Raw(bytes, type, 200, { 'Accept-Ranges': 'bytes' })
  // Both ends are inclusive, hence the + 1 below. For 1000 bytes, "bytes=100-" has an empty end,
  // which becomes Infinity and then 999.
  const end = Math.min(Number(to || Infinity), bytes.length - 1)
  const range = `bytes ${from}-${end}/${bytes.length}`
  return new Raw(bytes.subarray(Number(from), end + 1), type, 206, { 'Content-Range': range })
}

const uploads = '/qiniu/buckets/media/objects/~/uploads'
const parts = new Map<string, Buffer[]>()

export const uploadRoutes: Routes = {
  'GET /v2/qiniu/upToken': (call) => {
    signedIn(call)
    return newToken()
  },
  'POST /qiniu/': async (call) => {
    // The content type carries the boundary between the form's fields, without which formData
    // can't split the body.
    const headers = { 'Content-Type': call.headers['content-type']! }
    const form = await new Response(new Uint8Array(call.rawBody), { headers }).formData()
    if (!isToken(form.get('token'))) return json({ error: 'bad token' }, 401)
    const file = form.get('file') as File
    return keep(call, Buffer.from(await file.arrayBuffer()), file)
  },
  [`POST ${uploads}`]: ({ headers }) => {
    if (!isToken(headers.authorization?.replace('UpToken ', ''))) return json({ error: 'bad token' }, 401)
    const uploadId = randomUUID()
    parts.set(uploadId, [])
    return json({ uploadId })
  },
  [`PUT ${uploads}/*`]: ({ path, rawBody }) => {
    const [uploadId, partNumber] = path.split('/').slice(-2)
    // Part numbers start at 1. Storing by number lets parts arrive in any order, and a repeated
    // part replaces the earlier one.
    parts.get(uploadId)![Number(partNumber) - 1] = rawBody
    return json({ etag: `part-${partNumber}` })
  },
  [`POST ${uploads}/*`]: (call) => {
    const uploadId = call.path.split('/').at(-1)!
    // Joins by part number and needs each number up to the highest to be present.
    const bytes = Buffer.concat(parts.get(uploadId)!)
    parts.delete(uploadId)
    // Name and type come with this last request, since the parts are bare bytes.
    return keep(call, bytes, { name: call.body.fname, type: call.body.mimeType })
  },
  'GET /qiniu/files/*': serve,
}
