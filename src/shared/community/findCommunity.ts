import { fetchCommunities } from './communities'
import { currentCommunity } from './currentCommunity'

/** Chooses the user's first community if none is chosen yet. */
export async function findCommunity() {
  if (!currentCommunity.id) {
    const [first] = await fetchCommunities()
    if (first?.id) await currentCommunity.choose(first.id)
  }
  return currentCommunity.id
}
