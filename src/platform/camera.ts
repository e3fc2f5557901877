import { asJpeg } from './compressPicture'
import { chooseFiles } from './fileInput'
import { files } from './files'
import { isHeic } from './isHeic'
import { measure, type MediaMeasures } from './mediaElements'
import { standIn } from './standIn'

/** A picture or video of the phone, with the path of its file. One that can't be shown measures 0 by 0. */
export interface Asset extends MediaMeasures {
  type: 'image' | 'video'
  path: string
}

/** Pictures and videos together, or one of them. */
type AlbumKind = 'common' | 'photo' | 'video'

const accepted = { common: 'image/*,video/*', photo: 'image/*', video: 'video/*' }

const { answer } = standIn('camera', {})

export const camera = {
  /** None when the user backs out. Photos that have to be converted first take some seconds, of which `onWait` hears. */
  async openAlbumPicker(max: number, kind: AlbumKind, onWait = () => {}): Promise<Asset[] | null> {
    const chosen = await answer('openAlbumPicker', () => chooseFiles(accepted[kind], max > 1))
    if (!chosen) return null
    if ((await Promise.all(chosen.map(isHeic))).includes(true)) onWait()
    return Promise.all(chosen.map((file) => assetOf(file, kind)))
  },
  /** The app's own camera page takes the picture or video. */
  async openCameraPicker(take: () => Promise<File | null>): Promise<Asset | null> {
    const file = await answer('openCameraPicker', take)
    return file && assetOf(file, 'common')
  },
}

/** The window also lets people choose files of other types. They fail as what was asked for. */
async function assetOf(chosen: File, kind: AlbumKind): Promise<Asset> {
  const file = (await isHeic(chosen)) ? await asJpeg(chosen) : chosen
  const isVideo = kind === 'common' ? file.type.startsWith('video/') : kind === 'video'
  const type = isVideo ? 'video' : 'image'
  const path = files.add(file, file.name)
  return { type, path, ...(await measure(type, files.addressOf(path)!)) }
}
