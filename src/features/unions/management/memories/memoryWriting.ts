/*
 * Sends batches of a union's memories to be saved or removed, and marks activities and unions as
 * changed once the request has succeeded. A failed request throws before the marker is set.
 */
import { markActivitiesAndUnionsChanged } from '@/framework/controllers/dataChanged'
import type { PickedMediaFile } from '@/media/picking/PickedMediaFile'
import { apiPost } from '@/net/apiClient'

/** What the server keeps of a picture or video: of a video also the cover. */
function memoryJson(unionId: string, { isVideo, stored }: PickedMediaFile) {
  // `stored` must be set by now, so files have to be uploaded first.
  const { imgUrl, coverUrl } = stored!
  return isVideo ? { unionId, img: coverUrl, video: imgUrl } : { unionId, img: imgUrl }
}

export async function saveUnionMemories(unionId: string, files: PickedMediaFile[]) {
  const unionsMemoryList = files.map((file) => memoryJson(unionId, file))
  // Awaited before marking, so that a reload caused by the marker finds the new memories.
  await apiPost('/v2/unionsMemory/batchSave', { data: { unionId, unionsMemoryList } })
  markActivitiesAndUnionsChanged()
}

export async function removeUnionMemories(unionId: string, ids: string[]) {
  await apiPost('/v2/unionsMemory/batchRemove', { data: { unionId, ids }, removes: true })
  markActivitiesAndUnionsChanged()
}
