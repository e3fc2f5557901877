import { openWebPage } from '@/framework/navigation/openAppLink'
import { pages } from '@/framework/navigation/pageStack'
import { buildSettings } from '@/data/buildSettings'

/** Opens above the consent dialog, which other pages stay below because it is pinned. */
const openDocument = (url: string) => openWebPage(url, { above: pages.routes.at(-1) })

export const openUserAgreement = () => openDocument(buildSettings.userAgreementUrl)
export const openPrivacyPolicy = () => openDocument(buildSettings.privacyPolicyUrl)
