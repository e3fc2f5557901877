import { openWebPage } from '@/framework/navigation/openAppLink'
import { buildSettings } from '@/data/buildSettings'

export const openUserAgreement = () => openWebPage(buildSettings.userAgreementUrl)
export const openPrivacyPolicy = () => openWebPage(buildSettings.privacyPolicyUrl)
