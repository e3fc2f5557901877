/**
 * Pairs constant objects with types of the same names. The types come from the keys, so a key and
 * its value must stay equal, or the values would no longer fit the type.
 */
export const QVLoadingStatus = { loading: 'loading', completed: 'completed', failed: 'failed' } as const
export type QVLoadingStatus = keyof typeof QVLoadingStatus

export const QVScrollViewState = {
  inactive: 'inactive',
  initializing: 'initializing',
  refreshing: 'refreshing',
  refreshingEmpty: 'refreshingEmpty',
  silentRefreshing: 'silentRefreshing',
  loading: 'loading',
  silentLoading: 'silentLoading',
  noResult: 'noResult',
  noMore: 'noMore',
  noMoreFirst: 'noMoreFirst',
  error: 'error',
  networkError: 'networkError',
  loadError: 'loadError',
} as const
export type QVScrollViewState = keyof typeof QVScrollViewState
