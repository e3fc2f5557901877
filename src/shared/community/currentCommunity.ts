import { ref } from 'vue'
import { readCurrentCommunityId, storeCurrentCommunityId } from '@/data/storedKeys'

const chosen = ref<string | null>(null)

/** The community that the app is about. Whatever shows or asks for something of it follows a change by itself. */
export const currentCommunity = {
  /** "" before one has been chosen; of another user's community until `CommunityPickerController` knows better. */
  get id() {
    return chosen.value ?? readCurrentCommunityId()
  },
  async choose(id: string) {
    chosen.value = id
    await storeCurrentCommunityId(id)
  },
}
