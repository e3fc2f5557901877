import { KeyValueStore } from '@/data/keyValueStore'
import { pagingQueryJson, type PageQuery } from '@/data/paging'
import { getStoredUserId } from '@/data/storedKeys'
import { fetchFeedPage, readPosts } from './feedRequests'

/** Among the values that are in memory at the start: the response cache would come too late for the first frame. */
const lastKnownKey = 'firstPosts'

export const hasLastKnownPosts = () => !!KeyValueStore.getString(lastKnownKey)

/** The recommendations of the last time. Those that another version of the app has kept may not be readable. */
export const lastKnownPosts = () => KeyValueStore.getJson(lastKnownKey, readPosts)?.list ?? []

/** Asks for the first recommendations, and keeps them for the next start. */
export function fetchFirstPosts(query: PageQuery) {
  const user = getStoredUserId()
  return fetchFeedPage('recommended', query, (json) => {
    const page = readPosts(json)
    if (user === getStoredUserId()) void KeyValueStore.setJson(lastKnownKey, json)
    return page
  })
}

let asked: ReturnType<typeof fetchFirstPosts> | undefined

/** Asks for the posts that the app opens with, before there is a list to show them. */
export function askForFirstPosts() {
  const posts = fetchFirstPosts(pagingQueryJson({ page: 1, pageSize: 10 }))
  asked = posts
  // The list then asks again.
  posts.catch(() => (asked = undefined))
  return posts
}

/** Hands them over, once. */
export function takeFirstPosts() {
  const posts = asked
  asked = undefined
  return posts
}
