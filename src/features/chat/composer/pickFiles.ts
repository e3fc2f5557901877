import { showLoading } from '@/framework/overlays/loading'
import { reportError } from '@/framework/reportError'
import { pickDocument } from '@/media/picking/pickDocument'
import { pickFromAlbum } from '@/media/picking/pickMedia'
import { takeWithCamera } from '@/media/picking/takeWithCamera'
import type { PickedMediaFile } from '@/media/picking/PickedMediaFile'
import type { ChatContent } from '@/platform/chatRecords'

const mostAtOnce = 9
const longestVideo = 15
const purpose = '在聊天中发送'

/** Pictures go as smaller copies, videos with the picture that they begin with. */
async function contentOf(picked: PickedMediaFile): Promise<ChatContent> {
  const shown = await picked.resolve()
  const { width, height, seconds } = picked.asset
  return picked.isVideo
    ? { kind: 'video', address: picked.filePath, cover: shown, width, height, seconds }
    : { kind: 'picture', address: shown, width, height }
}

type Send = (content: ChatContent) => void

/** Sends each file as soon as it is ready, in the order chosen, but no broken photos. */
async function sendAll(picked: PickedMediaFile[], send: Send) {
  const contents = picked.map((file) => contentOf(file).catch(reportError))
  // Until the first message shows, a photo that has to be converted would seem lost.
  const endLoading = picked[0]?.asset.needsCopy ? showLoading() : undefined
  for (const content of contents) {
    const ready = await content
    endLoading?.()
    if (ready) send(ready)
  }
}

/** What a conversation can be sent besides words. Each lets the user choose and sends it. */
export const fileSources = {
  album: async (send: Send) => void sendAll(await pickFromAlbum(mostAtOnce, 'common', purpose), send),
  camera: async (send: Send) => void sendAll(await takeWithCamera({ longestVideo, purpose }), send),
  async document(send: Send) {
    const picked = await pickDocument()
    if (picked) send({ kind: 'file', address: picked.path, fileName: picked.name, size: picked.size })
  },
}
