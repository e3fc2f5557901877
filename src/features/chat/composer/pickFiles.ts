/*
 * Turns files from the album, the camera or the document picker into chat contents and passes each
 * to the caller's `send`. Album and camera results share one preparation step and keep the order
 * in which they were picked. A document needs no preparation and goes out directly.
 */
import { showLoading } from '@/framework/overlays/loading'
import { reportError } from '@/framework/reportError'
import { pickDocument } from '@/media/picking/pickDocument'
import { pickFromAlbum } from '@/media/picking/pickMedia'
import { takeWithCamera } from '@/media/picking/takeWithCamera'
import type { PickedMediaFile } from '@/media/picking/PickedMediaFile'
import type { ChatContent } from '@/platform/chatRecords'

const maxFiles = 9
const longestVideo = 15
const purpose = '在聊天中发送'

async function contentOf(picked: PickedMediaFile): Promise<ChatContent> {
  const preview = await picked.resolve()
  const { width, height, seconds } = picked.asset
  // A video is sent as the original file with the resolved preview as its cover. For a picture,
  // the resolved file is itself what gets sent.
  return picked.isVideo
    ? { kind: 'video', address: picked.filePath, cover: preview, width, height, seconds }
    : { kind: 'picture', address: preview, width, height }
}

type Send = (content: ChatContent) => void

/** Sends each file as soon as it and the ones before it are ready. Skips broken photos. */
async function sendAll(picked: PickedMediaFile[], send: Send) {
  // Starts all conversions at once, while the loop below only waits for them in order. Catching
  // here keeps a late file's failure from going unhandled while an earlier one is awaited.
  const contents = picked.map((file) => contentOf(file).catch(reportError))
  // Converting a photo takes a moment, in which the conversation doesn't show it yet.
  const endLoading = picked[0]?.asset.needsCopy ? showLoading() : undefined
  for (const content of contents) {
    const ready = await content
    // Ends the overlay after the first file, not the last. It runs again for each further file, so
    // it has to tolerate repeated calls.
    endLoading?.()
    if (ready) send(ready)
  }
}

/**
 * The returned promises of `album` and `camera` resolve once picking is done, without waiting for
 * the sending.
 */
export const fileSources = {
  album: async (send: Send) => void sendAll(await pickFromAlbum(maxFiles, 'common', purpose), send),
  camera: async (send: Send) => void sendAll(await takeWithCamera({ longestVideo, purpose }), send),
  async document(send: Send) {
    const picked = await pickDocument()
    if (picked) send({ kind: 'file', address: picked.path, fileName: picked.name, size: picked.size })
  },
}
