import { PickedMediaFile, type StoredMedia } from '../picking/PickedMediaFile'

/** A picture or video that is on the server already. */
export class RemoteMediaItem {
  constructor(
    readonly url: string,
    /** The picture that is shown of it. */
    readonly preview: string | null = url,
    readonly isVideo = false,
  ) {}

  get displayPath() {
    return this.preview ?? this.url
  }
}

/** What a form holds: files of the phone, which are uploaded when it is sent, and what the server has already. */
export type MediaGridItem = PickedMediaFile | RemoteMediaItem

/**
 * Uploads what the user has picked, all at once, and gives everything as it is stored: the new items first, then
 * those that were there, each in their order.
 */
export async function uploadPictures(items: MediaGridItem[]): Promise<RemoteMediaItem[]> {
  const picked = items.filter((item) => item instanceof PickedMediaFile)
  const kept = items.filter((item) => item instanceof RemoteMediaItem)
  return [...(await Promise.all(picked.map(store))), ...kept]
}

/**
 * The same for a form in which the user may still add some, and take out one that takes too long: gives what it holds
 * in the end.
 */
export async function storedMedia(inForm: () => MediaGridItem[]): Promise<RemoteMediaItem[]> {
  const items = inForm()
  try {
    const stored = await uploadPictures(items)
    if (items === inForm()) return stored
  } catch (error) {
    if (items.every((item) => inForm().includes(item))) throw error
  }
  return storedMedia(inForm)
}

/** Those that are stored by now. */
export const alreadyStored = (items: MediaGridItem[]) =>
  items.flatMap((item) => {
    if (item instanceof RemoteMediaItem) return [item]
    return item.stored ? [asStored(item, item.stored)] : []
  })

const store = async (file: PickedMediaFile) => asStored(file, await file.upload())

/** The addresses of pictures tell their size, so that a list can keep their place before they are loaded. */
function asStored({ asset, isVideo }: PickedMediaFile, { imgUrl, coverUrl }: StoredMedia) {
  const sized = (address: string) => `${address}?w=${asset.width}&h=${asset.height}`
  if (isVideo) return new RemoteMediaItem(imgUrl, coverUrl && sized(coverUrl), true)
  return new RemoteMediaItem(sized(imgUrl))
}
