import { ApiRefusal } from './apiErrors'

/** Calls `takeAway` if the server refuses the request because its subject no longer exists. */
export async function whenGone<T>(response: Promise<T>, takeAway: () => unknown) {
  try {
    return await response
  } catch (error) {
    if (error instanceof ApiRefusal && error.isGone) takeAway()
    throw error
  }
}

/** Calls `make` if the change fails because its subject no longer exists. */
export const orAnew = <T>(change: Promise<T>, make: () => Promise<T>) =>
  change.catch((error) => {
    if (error instanceof ApiRefusal && error.isGone) return make()
    throw error
  })
