import { reactive } from 'vue'
import type { PickedMediaFile } from '@/media/picking/PickedMediaFile'
import { storedNames } from '@/media/upload/storedNames'
import { sendUnlessThere } from '@/framework/sendUnlessThere'
import { fetchUnionMemoryGroups } from '../../memories/unionMemories'
import { saveUnionMemories } from './memoryWriting'

/**
 * Pictures and videos on their way to a union: stored one after the other, and then kept by it all together. What has
 * failed stays here, to be tried again or taken out.
 */
export class MemoryUpload {
  files: PickedMediaFile[] = []
  step: 'waiting' | 'storing' | 'saving' = 'waiting'
  private readonly id = crypto.randomUUID()

  constructor(private readonly unionId: string) {
    return reactive(this) as this
  }

  add(files: PickedMediaFile[]) {
    this.files = [...this.files, ...files]
    files.forEach((file) => file.resolve().catch(() => this.takeOut([file])))
  }

  takeOut(files: PickedMediaFile[]) {
    this.files = this.files.filter((file) => !files.includes(file))
    files.forEach((file) => void file.release())
  }

  /** Goes on from where the last try has ended. Tells whether the union has something new. */
  async run() {
    if (this.step !== 'waiting') return false
    try {
      this.step = 'storing'
      await this.store()
      this.step = 'saving'
      const { files } = this
      if (files.length) await this.save(files)
      this.takeOut(files)
      return files.length > 0
    } finally {
      this.step = 'waiting'
    }
  }

  /** One that is taken out meanwhile may fail. */
  private async store() {
    for (let next; (next = this.files.find(({ stored }) => !stored));) {
      const file = next
      await file.upload().catch((error) => {
        if (this.files.includes(file)) throw error
      })
    }
  }

  /** Another try sends only what the union doesn't have yet: files may have been added or taken out since. */
  private async save(files: PickedMediaFile[]) {
    let missing = files
    await sendUnlessThere<unknown>(['memories', this.id], {
      send: () => saveUnionMemories(this.unionId, missing),
      find: async () => {
        missing = await this.withoutKept(files)
        return !missing.length
      },
    })
  }

  private async withoutKept(files: PickedMediaFile[]) {
    const query = { unionId: this.unionId }
    const { list } = await fetchUnionMemoryGroups({ currentPage: 1, numPerPage: 10, query })
    const kept = list.flatMap((group) => group.unionsMemoryVOList).flatMap(({ img, video }) => [img, video])
    const names = kept.flatMap(storedNames)
    return files.filter(({ stored }) => !names.includes(storedNames(stored!.imgUrl)[0]))
  }
}
