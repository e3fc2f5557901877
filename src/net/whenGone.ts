import { ApiRefusal } from './apiErrors'

/** Calls `takeAway` if the server says that the subject of the request no longer exists. */
export async function whenGone<T>(response: Promise<T>, takeAway: () => unknown) {
  try {
    return await response
  } catch (error) {
    if (error instanceof ApiRefusal && error.isGone) takeAway()
    throw error
  }
}

export const recreateIfGone = <T>(change: Promise<T>, make: () => Promise<T>) =>
  change.catch((error) => {
    if (error instanceof ApiRefusal && error.isGone) return make()
    throw error
  })
