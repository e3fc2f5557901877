/** Tokens contain the user id, so that sessions survive a restart of the back end. */
const pattern = /^(?:token|refresh|sig)-(\w+)-\w+$/
let last = 0

export const userIdOf = (token: unknown): string | null => pattern.exec(String(token))?.[1] ?? null

export const newCredentials = ({ userId }: { userId: string }) => ({
  uToken: `token-${userId}-${++last}`,
  refreshToken: `refresh-${userId}-${last}`,
  userSig: `sig-${userId}-${last}`,
  imUserId: userId,
})
