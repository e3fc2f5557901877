import { showAppBottomSheet } from '@/framework/overlays/showAppBottomSheet'
import OptionSheet, { type SheetOption } from '@/framework/overlays/OptionSheet.vue'
import { showToast } from '@/framework/overlays/toasts'
import { camera, type AlbumKind } from '@/platform/camera'
import { files } from '@/platform/files'
import { ensurePhotoPermission } from './mediaPermissions'
import { PickedMediaFile, unreadable } from './PickedMediaFile'
import { takeWithCamera } from './takeWithCamera'

const usualLongestVideo = 15

/** `purpose` ends the explanation of the permission request: "以便用于…". */
export async function pickFromAlbum(max: number, kind: AlbumKind, purpose?: string) {
  if (!(await ensurePhotoPermission(purpose))) return []
  const assets = (await camera.openAlbumPicker(max, kind)) ?? []
  const readable = assets.filter(({ width, needsCopy }) => width > 0 || needsCopy)
  const taken = readable.slice(0, max)
  if (readable.length < assets.length) showToast(unreadable)
  // The system's picker doesn't enforce the maximum.
  else if (taken.length < assets.length) showToast(`最多还能选${max}个`)
  assets.filter((asset) => !taken.includes(asset)).forEach(({ path }) => files.remove(path))
  return taken.map((asset) => new PickedMediaFile(asset))
}

const album = { label: '相册' }
const shooting = { label: '拍摄' }

const choose = (...options: SheetOption[]) =>
  showAppBottomSheet<SheetOption>(OptionSheet, { options }, { radius: 0 })

/** Returns an empty array if the user cancels. */
export async function showMediaSourceSheet(max = 1, purpose?: string): Promise<PickedMediaFile[]> {
  const source = await choose(shooting, album)
  if (source === album) return pickFromAlbum(max, 'photo', purpose)
  return source ? takeWithCamera({ purpose }) : []
}

/** Can also return a video. */
export async function showMediaGridSourceSheet(
  max: number,
  kind: AlbumKind,
  purpose?: string,
): Promise<PickedMediaFile[]> {
  const source = await choose(album, shooting)
  if (source === album) return pickFromAlbum(kind === 'video' ? 1 : max, kind, purpose)
  return source ? takeWithCamera({ longestVideo: kind === 'photo' ? 0 : usualLongestVideo, purpose }) : []
}
