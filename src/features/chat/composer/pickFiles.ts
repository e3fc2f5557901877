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
  const { width, height, seconds } = picked.asset
  const shown = await picked.resolve()
  return picked.isVideo
    ? { kind: 'video', address: picked.filePath, cover: shown, width, height, seconds }
    : { kind: 'picture', address: shown, width, height }
}

/** What a conversation can be sent besides words. Each gives what the user has chosen, as it is to be sent. */
export const fileSources = {
  album: async () => Promise.all((await pickFromAlbum(mostAtOnce, 'common', purpose)).map(contentOf)),
  camera: async () => Promise.all((await takeWithCamera({ longestVideo, purpose })).map(contentOf)),
  async document(): Promise<ChatContent[]> {
    const picked = await pickDocument()
    return picked ? [{ kind: 'file', address: picked.path, fileName: picked.name, size: picked.size }] : []
  },
}
