/*
 * Declares the login and phone pages, whose components are imported when needed, and the functions
 * that open them with the right arguments.
 */
import { routes } from '@/framework/navigation/routes'

export const sessionPages = routes({
  login: {
    path: '/login',
    page: () => import('./login/LoginPage.vue'),
    single: true,
    fromApp: ['route', 'arguments', 'canBack'],
  },
  bindPhone: { path: '/bindPhone', page: () => import('./phone/BindPhonePage.vue'), fromApp: ['uToken'] },
})

/** Returns to the first page after the sign-in. */
export const openLoginFromStart = () => void sessionPages.login.open()

export const openPhoneChange = (hasPhone: boolean) =>
  sessionPages.bindPhone.open({ isChange: hasPhone ? '1' : '0' })

/**
 * Resolves to what the page closes with, so callers must also expect a result without isBinded.
 */
export const openPhoneBinding = (uToken: string | null) => sessionPages.bindPhone.open({ uToken })
