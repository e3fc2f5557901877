/** Which posts a list holds. */
export type FeedKind = 'recommended' | 'search' | 'videos' | 'followed' | 'ofUser' | 'own' | 'city'

interface Meaning {
  /** Where the server has them, below /v2/feed/status/. */
  path: string
  isForSignedIn?: boolean
  isOfOneUser?: boolean
  /** It changes with whom the user follows. */
  isOfFollowed?: boolean
  /** What the user has just published stands first, even before the server puts it there. */
  beginsWithNewPosts?: boolean
}

export const feedKinds: Record<FeedKind, Meaning> = {
  recommended: { path: 'recommend' },
  search: { path: 'recommend' },
  videos: { path: 'video' },
  followed: { path: 'follow', isForSignedIn: true, isOfFollowed: true, beginsWithNewPosts: true },
  /** Another user's, by "uid". */
  ofUser: { path: 'others', isOfOneUser: true },
  own: { path: 'myPage', isForSignedIn: true, isOfOneUser: true, beginsWithNewPosts: true },
  /** Of the city around the phone. */
  city: { path: 'city' },
}
