import { fetchCommunities } from './communities'
import { currentCommunity } from './currentCommunity'

/** The community that the app is about. Where a link has led past the choice, it is the first of the user's. */
export async function findCommunity() {
  if (!currentCommunity.id) {
    const [first] = await fetchCommunities()
    if (first?.id) await currentCommunity.choose(first.id)
  }
  return currentCommunity.id
}
