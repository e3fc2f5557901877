/*
 * Opens a memory in the video player if it has a video, otherwise in the image viewer.
 */
import { openVideoPlayer } from '@/media/video/openVideoPlayer'
import { openImageViewer } from '@/media/viewer/openImageViewer'
import type { UnionMemory } from './unionMemories'

export function openMemory(memory: UnionMemory, among = [memory]) {
  if (memory.video) return openVideoPlayer({ url: memory.video })
  // A missing picture becomes an empty address instead of being dropped, so that the index in
  // `among` still fits the list.
  return openImageViewer(
    among.map(({ img }) => img ?? ''),
    among.indexOf(memory),
  )
}
