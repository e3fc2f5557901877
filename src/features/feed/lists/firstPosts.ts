import { KeyValueStore } from '@/data/keyValueStore'
import { pagingQueryJson, type PageQuery } from '@/data/paging'
import { getStoredUserId } from '@/data/storedKeys'
import { fetchFeedPage, readPosts } from './feedRequests'

/** In the key-value store, because the response cache opens too late for the first frame. */
const lastKnownKey = 'firstPosts'

export const hasLastKnownPosts = () => !!KeyValueStore.getString(lastKnownKey)

export const lastKnownPosts = () => KeyValueStore.getJson(lastKnownKey, readPosts)?.list ?? []

export function fetchFirstPosts(query: PageQuery) {
  const user = getStoredUserId()
  return fetchFeedPage('recommended', query, (json) => {
    const page = readPosts(json)
    if (user === getStoredUserId()) void KeyValueStore.setJson(lastKnownKey, json)
    return page
  })
}

let requested: ReturnType<typeof fetchFirstPosts> | undefined

export function prefetchFirstPosts() {
  const posts = fetchFirstPosts(pagingQueryJson({ page: 1, pageSize: 10 }))
  requested = posts
  // The list then sends its own request.
  posts.catch(() => (requested = undefined))
  return posts
}

export function takeFirstPosts() {
  const posts = requested
  requested = undefined
  return posts
}
