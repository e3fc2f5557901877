/*
 * Saves and removes batches of a union's memories and then sets the marker that lists of
 * activities and unions watch. Files must be stored before they are saved here, because their JSON
 * is built from the stored addresses.
 */
import { markActivitiesAndUnionsChanged } from '@/framework/controllers/dataChanged'
import type { PickedMediaFile } from '@/media/picking/PickedMediaFile'
import { apiPost } from '@/net/apiClient'

function memoryJson(unionId: string, { isVideo, stored }: PickedMediaFile) {
  const { imgUrl, coverUrl } = stored!
  // A video puts its cover into `img`, so `img` holds something to display in both cases.
  return isVideo ? { unionId, img: coverUrl, video: imgUrl } : { unionId, img: imgUrl }
}

// Both reload the lists even after a failure, because the request may have arrived.

export function saveUnionMemories(unionId: string, files: PickedMediaFile[]) {
  const unionsMemoryList = files.map((file) => memoryJson(unionId, file))
  const data = { unionId, unionsMemoryList }
  // `finally` passes a failure on, so the caller still sees the rejection.
  return apiPost('/v2/unionsMemory/batchSave', { data }).finally(markActivitiesAndUnionsChanged)
}

export function removeUnionMemories(unionId: string, ids: string[]) {
  const data = { unionId, ids }
  return apiPost('/v2/unionsMemory/batchRemove', { data, removes: true }).finally(
    markActivitiesAndUnionsChanged,
  )
}
