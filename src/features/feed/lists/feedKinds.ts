export type FeedKind = 'recommended' | 'search' | 'videos' | 'followed' | 'ofUser' | 'own' | 'city'

interface FeedSource {
  path: string
  isForSignedIn?: boolean
  isOfOneUser?: boolean
  isOfFollowed?: boolean
  /** Starts with the user's new posts, even if the server doesn't list them yet. */
  beginsWithNewPosts?: boolean
}

export const feedKinds: Record<FeedKind, FeedSource> = {
  recommended: { path: 'recommend' },
  search: { path: 'recommend' },
  videos: { path: 'video' },
  followed: { path: 'follow', isForSignedIn: true, isOfFollowed: true, beginsWithNewPosts: true },
  /** Needs a "uid" in its query. */
  ofUser: { path: 'others', isOfOneUser: true },
  own: { path: 'myPage', isForSignedIn: true, isOfOneUser: true, beginsWithNewPosts: true },
  /** The server reads the city from a header. */
  city: { path: 'city' },
}
