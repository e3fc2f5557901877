import { signedIn, type Routes } from '../routes.ts'

export const chatRoutes: Routes = {
  'POST /v1/openim/user/getUserSig': (call) => {
    const { userId } = signedIn(call)
    return { userSig: `sig-${userId}-new`, imUserId: userId }
  },
}
