import type { PhotoLibraryType } from '@/framework/enums'
import { showAppBottomSheet } from '@/framework/overlays/showAppBottomSheet'
import OptionSheet, { type SheetOption } from '@/framework/overlays/OptionSheet.vue'
import { showToast } from '@/net/overlay'
import { camera } from '@/platform/camera'
import { ensurePhotoPermission } from './mediaPermissions'
import { PickedMediaFile } from './PickedMediaFile'
import { takeWithCamera } from './takeWithCamera'

type Kind = keyof typeof PhotoLibraryType

/** The phone's own albums by their system names. */
const albumDisplayNames = {
  Recent: '最近项目',
  Recents: '最近项目',
  Camera: '相机胶卷',
  Screenshots: '截图',
  Downloads: '下载',
  Favorites: '收藏',
  'Live Photos': '实况照片',
  'Recently Saved': '最近存储',
}

export async function pickFromAlbum(max: number, kind: Kind): Promise<PickedMediaFile[]> {
  if (!(await ensurePhotoPermission())) return []
  const assets = await camera.openAlbumPicker({
    max,
    kind,
    pageSize: 80,
    columns: 4,
    thumbnailSize: 200,
    albumThumbnailSize: 80,
    albumNames: albumDisplayNames,
  })
  if (!assets) return []
  // A browser's file window knows no maximum.
  if (assets.length > max) showToast(`最多还能选${max}个`)
  return assets.slice(0, max).map((asset) => new PickedMediaFile(asset))
}

const album = { label: '相册' }
const shooting = { label: '拍摄' }

const choose = (...options: SheetOption[]) =>
  showAppBottomSheet<SheetOption>(OptionSheet, { options }, { radius: 0 })

/** Lets the user take a picture or pick some; gives none when the user backs out. */
export async function showMediaSourceSheet(max = 1): Promise<PickedMediaFile[]> {
  const source = await choose(shooting, album)
  if (source === album) return pickFromAlbum(max, 'photo')
  return source ? takeWithCamera() : []
}

/** The same for forms that may also hold a video, which stands alone. */
export async function showMediaGridSourceSheet(max: number, kind: Kind): Promise<PickedMediaFile[]> {
  const source = await choose(album, shooting)
  if (source === album) return pickFromAlbum(kind === 'video' ? 1 : max, kind)
  return source ? takeWithCamera(kind !== 'photo') : []
}
