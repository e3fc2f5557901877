import type { FeedListController } from './FeedListController'

export const openFeedLists = new Set<FeedListController>()

/** Every list from its first page again, as when the phone is back online. */
export const reloadActiveFeedLists = () =>
  openFeedLists.forEach((list) => void list.loadList({ refresh: true }))

/** Takes a post whose author is no longer followed from the list of followed posts. */
export const refreshFollowFeed = (id: string | null) =>
  openFeedLists.forEach((list) => {
    if (list.kind === 'followed') list.removePost(id)
  })
