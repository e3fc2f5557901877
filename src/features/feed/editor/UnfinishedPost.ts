/*
 * Keeps the entries of one post in the key-value store whenever the app is paused, and offers them
 * again as `found` to the next instance with the same name. A single key is shared by every post,
 * so the stored name, made of user id and post, tells whose entries they are. `forget` must be
 * called when the editor closes, or the listener stays registered.
 */
import { isJsonMap } from '@/data/json'
import { KeyValueStore } from '@/data/keyValueStore'
import { getStoredUserId } from '@/data/storedKeys'
import { alreadyStored, RemoteMediaItem, type MediaGridItem } from '@/media/grids/mediaItems'
import { shell } from '@/platform/shell'
import type { PostEntries } from './postEntries'

const key = 'unfinishedPost'

type Written<Media> = Omit<PostEntries, 'media'> & { media: Media[] }

/** Restores entries if the phone has ended the app in the background. Files not yet uploaded are lost. */
export class UnfinishedPost {
  readonly found: Written<RemoteMediaItem> | null
  private readonly name: string
  private readonly stopListening: () => void

  constructor(post: string, written: () => Written<MediaGridItem> | null) {
    this.name = `${getStoredUserId()} ${post}`
    this.found = this.read()
    this.stopListening = shell.onLifecycle((state) => {
      const entries = state === 'paused' && written()
      if (!entries) return
      const media = alreadyStored(entries.media)
      void KeyValueStore.setJson(key, { name: this.name, entries: { ...entries, media } })
    })
  }

  private read() {
    const kept = KeyValueStore.getJson(key)
    if (!isJsonMap(kept) || kept.name !== this.name) return null
    const entries = kept.entries as Written<RemoteMediaItem>
    // JSON keeps the fields but not the class, so the items are built anew.
    const media = entries.media.map(({ url, preview, isVideo }) => new RemoteMediaItem(url, preview, isVideo))
    return { ...entries, media }
  }

  forget() {
    this.stopListening()
    // `read` returns null for entries under another name, so closing this editor leaves those of
    // another post alone.
    if (this.read()) void KeyValueStore.setString(key, '')
  }
}
