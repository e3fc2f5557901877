import { ref } from 'vue'
import { readCurrentCommunityId, storeCurrentCommunityId } from '@/data/storedKeys'

const chosen = ref<string | null>(null)

export const currentCommunity = {
  /** "" before the first choice. May belong to another user; `CommunityPickerController.selected` checks that. */
  get id() {
    return chosen.value ?? readCurrentCommunityId()
  },
  async choose(id: string) {
    chosen.value = id
    await storeCurrentCommunityId(id)
  },
}
