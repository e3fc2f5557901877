import { fetchCommunities } from './communities'
import { currentCommunity } from './currentCommunity'

/** Returns the id of the current community. If none was chosen yet, chooses the user's first. */
export async function findCommunity() {
  if (!currentCommunity.id) {
    const [first] = await fetchCommunities()
    if (first?.id) await currentCommunity.choose(first.id)
  }
  return currentCommunity.id
}
