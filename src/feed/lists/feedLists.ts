import type { FeedListController } from './FeedListController'

/** The tag of every list of posts that is open, with the list that it stands for. */
export const feedListTags = new Map<string, FeedListController>()

/** Every list from its first page again, as when the phone is back online. */
export const reloadActiveFeedLists = () =>
  feedListTags.forEach((list) => void list.loadList({ refresh: true }))

/** Shows a post's likes in every list that holds it. */
export const updateLikeInAllFeeds = (id: string | null, isLike: number | null, likes: number | null) =>
  feedListTags.forEach((list) => {
    const post = list.items?.find((post) => post.id === id)
    if (post) Object.assign(post, { isLike, likes })
  })

/** Takes a post whose author is no longer followed from the list of followed posts. */
export const refreshFollowFeed = (id: string | null) =>
  feedListTags.forEach((list) => {
    if (list.title === '关注') list.removePost(id)
  })
