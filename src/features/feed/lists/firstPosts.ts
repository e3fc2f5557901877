import { pagingQueryJson } from '@/data/paging'
import { fetchFeedPage } from './feedRequests'

let asked: ReturnType<typeof fetchFeedPage> | undefined

/** Asks for the posts that the app opens with, before there is a list to show them. */
export function askForFirstPosts() {
  const posts = fetchFeedPage('recommended', pagingQueryJson({ page: 1, pageSize: 10 }), 'keep')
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
