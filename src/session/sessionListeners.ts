/*
 * Calls the registered listeners in the order in which they were added. There is no removal, so a
 * listener added twice is called twice.
 */
import type { UserInfo } from './userRecords'

interface SessionListener {
  onSignIn?(user: UserInfo): void
  /** Must remove all data of the user. */
  onSignOut?(): void
}

const listeners: SessionListener[] = []

export const addSessionListener = (listener: SessionListener) => void listeners.push(listener)

export const callSignInListeners = (user: UserInfo) =>
  listeners.forEach((listener) => listener.onSignIn?.(user))
export const callSignOutListeners = () => listeners.forEach((listener) => listener.onSignOut?.())
