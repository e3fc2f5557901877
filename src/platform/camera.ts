import { chooseFiles } from './fileInput'
import { files } from './files'
import { isHeic } from './isHeic'
import { measure, type MediaMeasures } from './mediaElements'
import { standIn } from './standIn'

/** Width and height are 0 if the web view can't show it. */
export interface Asset extends MediaMeasures {
  type: 'image' | 'video'
  path: string
  /** The web view can't show this photo, only the copy that `compressPicture` makes. */
  needsCopy: boolean
}

/** `common` means pictures and videos. */
export type AlbumKind = 'common' | 'photo' | 'video'

const accepted = { common: 'image/*,video/*', photo: 'image/*', video: 'video/*' }

const { respond } = standIn('camera', {})

export const camera = {
  async openAlbumPicker(max: number, kind: AlbumKind): Promise<Asset[] | null> {
    const chosen = await respond('openAlbumPicker', () => chooseFiles(accepted[kind], max > 1))
    return chosen && Promise.all(chosen.map((file) => assetOf(file, kind)))
  },
  /** `take` opens the app's own camera page. */
  async openCameraPicker(take: () => Promise<File | null>): Promise<Asset | null> {
    const file = await respond('openCameraPicker', take)
    return file && assetOf(file, 'common')
  },
}

/** The picker can return files of other types. They count as the requested type, and fail to load. */
async function assetOf(file: File, kind: AlbumKind): Promise<Asset> {
  const isVideo = kind === 'common' ? file.type.startsWith('video/') : kind === 'video'
  const type = isVideo ? 'video' : 'image'
  const path = files.add(file, file.name)
  const measures = await measure(type, files.addressOf(path)!)
  return { type, path, needsCopy: !measures.width && !isVideo && (await isHeic(file)), ...measures }
}
