import { reactive } from 'vue'
import type { PickedMediaFile } from '@/media/picking/PickedMediaFile'
import { Delivery } from '@/net/Delivery'
import { fetchUnionMemoryGroups } from '../../memories/unionMemories'
import { memoryJson, saveUnionMemories } from './memoryWriting'

/**
 * Pictures and videos on their way to a union: stored one after the other, and then kept by it all together. What has
 * failed stays here, to be tried again or taken out.
 */
export class MemoryUpload {
  files: PickedMediaFile[] = []
  step: 'waiting' | 'storing' | 'saving' = 'waiting'
  private readonly delivery = new Delivery()

  constructor(private readonly unionId: string) {
    return reactive(this) as this
  }

  add(files: PickedMediaFile[]) {
    files.forEach((file) => void file.resolve())
    this.files = [...this.files, ...files]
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
      const missing = this.delivery.isInDoubt ? await this.withoutKept(files) : files
      if (missing.length) await this.save(missing)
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

  private async save(files: PickedMediaFile[]) {
    const memories = files.map((file) => memoryJson(this.unionId, file))
    await this.delivery.follow(saveUnionMemories(this.unionId, memories))
  }

  private async withoutKept(files: PickedMediaFile[]) {
    const query = { unionId: this.unionId }
    const { list } = await fetchUnionMemoryGroups({ currentPage: 1, numPerPage: 10, query })
    const kept = list.flatMap((group) => group.unionsMemoryVOList).flatMap(({ img, video }) => [img, video])
    return files.filter(({ stored }) => !kept.includes(stored!.imgUrl))
  }
}
