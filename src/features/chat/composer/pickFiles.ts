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

/** Each goes as soon as it is ready, in the order in which they were chosen. Broken photos are left out. */
async function sendAll(picked: PickedMediaFile[], send: Send) {
  for (const file of picked) await contentOf(file).then(send, reportError)
}

/** What a conversation can be sent besides words. Each lets the user choose and sends it. */
export const fileSources = {
  album: async (send: Send) => sendAll(await pickFromAlbum(mostAtOnce, 'common', purpose), send),
  camera: async (send: Send) => sendAll(await takeWithCamera({ longestVideo, purpose }), send),
  async document(send: Send) {
    const picked = await pickDocument()
    if (picked) send({ kind: 'file', address: picked.path, fileName: picked.name, size: picked.size })
  },
}
