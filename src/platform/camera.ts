import { chooseFiles } from './fileInput'
import { files } from './files'
import { isHeic } from './isHeic'
import { measure, type MediaMeasures } from './mediaElements'
import { standIn } from './standIn'

/** A picture or video of the phone, with the path of its file. One that the web view can't show measures 0 by 0. */
export interface Asset extends MediaMeasures {
  type: 'image' | 'video'
  path: string
  /** A photo that can be shown and measured once `compressPicture` has made a copy of it. */
  needsCopy: boolean
}

/** Pictures and videos together, or one of them. */
type AlbumKind = 'common' | 'photo' | 'video'

const accepted = { common: 'image/*,video/*', photo: 'image/*', video: 'video/*' }

const { answer } = standIn('camera', {})

export const camera = {
  /** None when the user backs out. */
  async openAlbumPicker(max: number, kind: AlbumKind): Promise<Asset[] | null> {
    const chosen = await answer('openAlbumPicker', () => chooseFiles(accepted[kind], max > 1))
    return chosen && Promise.all(chosen.map((file) => assetOf(file, kind)))
  },
  /** The app's own camera page takes the picture or video. */
  async openCameraPicker(take: () => Promise<File | null>): Promise<Asset | null> {
    const file = await answer('openCameraPicker', take)
    return file && assetOf(file, 'common')
  },
}

/** The window also lets people choose files of other types. They fail as what was asked for. */
async function assetOf(file: File, kind: AlbumKind): Promise<Asset> {
  const isVideo = kind === 'common' ? file.type.startsWith('video/') : kind === 'video'
  const type = isVideo ? 'video' : 'image'
  const path = files.add(file, file.name)
  const measures = await measure(type, files.addressOf(path)!)
  return { type, path, needsCopy: !measures.width && !isVideo && (await isHeic(file)), ...measures }
}
