import { pages } from '@/framework/navigation/pageStack'
import { buildSettings } from '@/data/buildSettings'

const openDocument = (title: string, url: string) =>
  pages.open('/customWebView', { arguments: { title, url }, duplicates: true })

export const openUserAgreement = () => openDocument('用户协议', buildSettings.userAgreementUrl)
export const openPrivacyPolicy = () => openDocument('隐私协议', buildSettings.privacyPolicyUrl)
