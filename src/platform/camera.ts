import { files } from './files'
import { measure } from './mediaElements'
import { onPhone, phoneService } from './phone'
import { standIn } from './standIn'

/** A picture or video of the phone, with the path of its file. */
export interface Asset {
  type: 'image' | 'video'
  path: string
  width: number
  height: number
}

interface AlbumOptions {
  max: number
  /** Pictures and videos together, or one of them. */
  kind: 'common' | 'photo' | 'video'
  pageSize: number
  columns: number
  thumbnailSize: number
  albumThumbnailSize: number
  /** What the phone's own albums are called here, by their system names. */
  albumNames: Record<string, string>
}

interface Camera {
  /** None when the user backs out. */
  openAlbumPicker(options: AlbumOptions): Promise<Asset[] | null>
  /** The app's own camera page takes the picture or video. */
  openCameraPicker(takePicture: () => Promise<File | null>): Promise<Asset | null>
}

const { answer } = standIn('camera', {})

export const camera: Camera = {
  openAlbumPicker: onPhone ? openPhoneAlbum : openFileInput,
  async openCameraPicker(takePicture) {
    const file = await answer('openCameraPicker', takePicture)
    return file && assetOf(file)
  },
}

async function openPhoneAlbum(options: AlbumOptions) {
  const assets = await phoneService<Pick<Camera, 'openAlbumPicker'>>('Album').openAlbumPicker(options)
  assets?.forEach(({ path }) => files.adopt(path))
  return assets
}

const accepted = { common: ['image/', 'video/'], photo: ['image/'], video: ['video/'] }

async function openFileInput({ max, kind }: AlbumOptions) {
  const chosen = await answer('openAlbumPicker', () => chooseFiles(accepted[kind], max > 1))
  return chosen && Promise.all(chosen.map(assetOf))
}

/** The browser's window also lets people choose files of other types, which don't count. */
const chooseFiles = (types: string[], multiple: boolean) =>
  new Promise<File[] | null>((resolve) => {
    const accept = types.map((type) => `${type}*`).join()
    const input = Object.assign(document.createElement('input'), { type: 'file', accept, multiple })
    const isAccepted = ({ type }: File) => types.some((start) => type.startsWith(start))
    input.addEventListener('change', () => resolve([...input.files!].filter(isAccepted)))
    input.addEventListener('cancel', () => resolve(null))
    input.click()
  })

async function assetOf(file: File): Promise<Asset> {
  const type = file.type.startsWith('video/') ? 'video' : 'image'
  const path = files.add(file, file.name)
  return { type, path, ...(await measure(type, files.addressOf(path)!)) }
}
