import { openWebPage } from '@/framework/navigation/openAppLink'
import { pages } from '@/framework/navigation/pageStack'
import { buildSettings } from '@/data/buildSettings'

/** Also above the dialog that asks for the consent, which other pages stay below. */
const openDocument = (url: string) => openWebPage(url, { above: pages.routes.at(-1) })

export const openUserAgreement = () => openDocument(buildSettings.userAgreementUrl)
export const openPrivacyPolicy = () => openDocument(buildSettings.privacyPolicyUrl)
