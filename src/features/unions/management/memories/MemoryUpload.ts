import { reactive } from 'vue'
import type { PickedMediaFile } from '@/media/picking/PickedMediaFile'
import { storedNames } from '@/media/upload/storedNames'
import { sendUnlessThere } from '@/framework/sendUnlessThere'
import { fetchUnionMemoryGroups } from '../../memories/unionMemories'
import { saveUnionMemories } from './memoryRequests'

/** Adds the files to the union once all are uploaded. After a failure they stay for a retry. */
export class MemoryUpload {
  files: PickedMediaFile[] = []
  step: 'waiting' | 'storing' | 'saving' = 'waiting'
  private readonly id = crypto.randomUUID()

  constructor(private readonly unionId: string) {
    return reactive(this) as this
  }

  add(files: PickedMediaFile[]) {
    this.files = [...this.files, ...files]
    files.forEach((file) => file.resolve().catch(() => this.remove([file])))
  }

  remove(files: PickedMediaFile[]) {
    this.files = this.files.filter((file) => !files.includes(file))
    files.forEach((file) => void file.release())
  }

  /** Returns whether memories were added. */
  async run() {
    if (this.step !== 'waiting') return false
    try {
      this.step = 'storing'
      await this.store()
      this.step = 'saving'
      const { files } = this
      if (files.length) await this.save(files)
      this.remove(files)
      return files.length > 0
    } finally {
      this.step = 'waiting'
    }
  }

  private async store() {
    for (let next; (next = this.files.find(({ stored }) => !stored));) {
      const file = next
      if (file.isVideo) file.compress()
      await file.upload().catch((error) => {
        if (this.files.includes(file)) throw error
      })
    }
  }

  /** A retry sends only the files that the union doesn't have yet. */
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
