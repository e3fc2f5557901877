import type { UserInfo } from './userRecords'

/** A feature that keeps something of the signed-in user, and so begins and ends with the session. */
interface Companion {
  onSignIn?(user: UserInfo): void
  /** Nothing of the user may stay. */
  onSignOut?(): void
}

const companions: Companion[] = []

export const goWithSession = (companion: Companion) => void companions.push(companion)

export const tellCompanionsOfSignIn = (user: UserInfo) =>
  companions.forEach((companion) => companion.onSignIn?.(user))

export const tellCompanionsOfSignOut = () => companions.forEach((companion) => companion.onSignOut?.())
