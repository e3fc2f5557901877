/*
 * Serves one of two videos, whole or by byte range. Both are read once while the module loads, so
 * a missing recording stops the start rather than a later request.
 */
import { readFileSync } from 'node:fs'
import { Raw, type Routes } from '../routes.ts'

const read = (shape: string) => readFileSync(new URL(`videos/${shape}.webm`, import.meta.url))
const videos = { portrait: read('portrait'), landscape: read('landscape') }

/** Serves the same video for any name; "landscape" is a wide one. */
export const videoRoutes: Routes = {
  'GET /video/*': ({ path, headers }) => {
    const video = path.endsWith('/landscape') ? videos.landscape : videos.portrait
    const [, from, to] = /^bytes=(\d+)-(\d*)$/.exec(headers.range ?? '') ?? []
    if (!from) return new Raw(video, 'video/webm', 200, { 'Accept-Ranges': 'bytes' })
    // Inclusive, and limited to the final byte: "bytes=0-1" sends two bytes.
    const last = Math.min(Number(to || Infinity), video.length - 1)
    const range = `bytes ${from}-${last}/${video.length}`
    return new Raw(video.subarray(Number(from), last + 1), 'video/webm', 206, { 'Content-Range': range })
  },
}
