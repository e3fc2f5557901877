import { routes } from '@/framework/navigation/routes'

export const [login, bindPhone] = routes(
  {
    path: '/login',
    page: () => import('./login/LoginPage.vue'),
    single: true,
    fromApp: ['route', 'arguments', 'canBack'],
  },
  { path: '/bindPhone', page: () => import('./phone/BindPhonePage.vue'), fromApp: ['uToken'] },
)
export const sessionRoutes = [login, bindPhone]

/** After the sign-in the app is back on its first page. */
export const openLoginFromStart = () => void login.open()

/** Changes the phone number of the account, or binds one to it. */
export const openPhoneChange = (hasPhone: boolean) => bindPhone.open({ isChange: hasPhone ? '1' : '0' })

/** Binds a phone number to an account that is still signing in. */
export const openPhoneBinding = (uToken: string | null) => bindPhone.open({ uToken })
