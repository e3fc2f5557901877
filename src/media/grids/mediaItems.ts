import type { PickedMediaFile } from '../picking/PickedMediaFile'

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
 * Uploads picked pictures all at once and gives them in their own order, whichever arrives first. Their addresses
 * tell the size, so that a list can keep their place before they are loaded.
 */
export const uploadPictures = (files: PickedMediaFile[]) =>
  Promise.all(
    files.map(async (file) => {
      const { imgUrl } = await file.upload({ showProgress: false })
      return new RemoteMediaItem(`${imgUrl}?w=${file.asset.width}&h=${file.asset.height}`)
    }),
  )
