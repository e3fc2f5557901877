import { PickedMediaFile, type StoredMedia } from '../picking/PickedMediaFile'

export class RemoteMediaItem {
  constructor(
    readonly url: string,
    /** A video's cover, or the picture itself. */
    readonly preview: string | null = url,
    readonly isVideo = false,
  ) {}

  get displayPath() {
    return this.preview ?? this.url
  }
}

/** Picked files are uploaded when the form is submitted. */
export type MediaGridItem = PickedMediaFile | RemoteMediaItem

/** Returns the uploaded files first. */
export async function uploadPictures(items: MediaGridItem[]): Promise<RemoteMediaItem[]> {
  const picked = items.filter((item) => item instanceof PickedMediaFile)
  const kept = items.filter((item) => item instanceof RemoteMediaItem)
  return [...(await Promise.all(picked.map(store))), ...kept]
}

/** The user can add and remove items meanwhile. `getItems` returns the current ones. */
export async function storedMedia(getItems: () => MediaGridItem[]): Promise<RemoteMediaItem[]> {
  const items = getItems()
  try {
    const stored = await uploadPictures(items)
    if (items === getItems()) return stored
  } catch (error) {
    if (items.every((item) => getItems().includes(item))) throw error
  }
  return storedMedia(getItems)
}

export const alreadyStored = (items: MediaGridItem[]) =>
  items.flatMap((item) => {
    if (item instanceof RemoteMediaItem) return [item]
    return item.stored ? [asStored(item, item.stored)] : []
  })

const store = async (file: PickedMediaFile) => asStored(file, await file.upload())

/** Adds the size to the addresses, so that lists can reserve the space before a picture loads. */
function asStored({ asset, isVideo }: PickedMediaFile, { imgUrl, coverUrl }: StoredMedia) {
  const sized = (address: string) => `${address}?w=${asset.width}&h=${asset.height}`
  if (isVideo) return new RemoteMediaItem(imgUrl, coverUrl && sized(coverUrl), true)
  return new RemoteMediaItem(sized(imgUrl))
}
