import { ApiRefusal } from './apiErrors'

/** Takes from the screen what the server refuses to deal with because somebody has removed it meanwhile. */
export async function whenGone<T>(answer: Promise<T>, takeAway: () => unknown) {
  try {
    return await answer
  } catch (error) {
    if (error instanceof ApiRefusal && error.isGone) takeAway()
    throw error
  }
}
