const env = import.meta.env

/** Origin of the stand-in back end. Empty in a release. */
const localBackend = env.MODE === 'production' ? '' : (globalThis.location?.origin ?? '')

const hosts = (setting = '') => setting.split(',').filter(Boolean)

export const buildSettings = {
  weChatAppId: env.VITE_WECHAT_APP_ID ?? '',
  weChatAppSecret: env.VITE_WECHAT_APP_SECRET ?? '',
  miniProgramId: env.VITE_MINI_PROGRAM_ID ?? '',
  weChatUniversalLink: env.VITE_WECHAT_UNIVERSAL_LINK ?? '',
  weChatApiUrl: env.VITE_WECHAT_API_URL ?? '/api/wechat',
  qqAppId: env.VITE_QQ_APP_ID ?? '',
  qqUniversalLink: env.VITE_QQ_UNIVERSAL_LINK ?? '',
  qqApiUrl: env.VITE_QQ_API_URL ?? '/api/qq',
  uploadUrl: env.VITE_UPLOAD_URL ?? '/api/qiniu',
  umengAndroidKey: env.VITE_UMENG_ANDROID_KEY ?? '',
  umengIosKey: env.VITE_UMENG_IOS_KEY ?? '',
  umengMessageSecret: env.VITE_UMENG_MESSAGE_SECRET ?? '',
  crashReportDsn: env.VITE_CRASH_REPORT_DSN ?? '',
  userAgreementUrl: env.VITE_USER_AGREEMENT_URL ?? `${localBackend}/api/web/userAgreement`,
  privacyPolicyUrl: env.VITE_PRIVACY_POLICY_URL ?? `${localBackend}/api/web/privacyPolicy`,
  customerServicePhone: env.VITE_CUSTOMER_SERVICE_PHONE ?? (localBackend && '020-88880000'),
  takeoutCategoryId: env.VITE_TAKEOUT_CATEGORY_ID ?? (localBackend && '1780000000000000903'),
  voucherBannerUrl:
    env.VITE_VOUCHER_BANNER_URL ?? (localBackend && `${localBackend}/api/picture/1200x420-vouchers`),
  localBackend,
  /** Hosts of our own web pages, which may read who is signed in. */
  trustedWebHosts: hosts(env.VITE_TRUSTED_WEB_HOSTS),
  /** Hosts whose links open pages of the app. */
  linkHosts: hosts(env.VITE_LINK_HOSTS ?? localBackend.replace(/^.*\/\//, '')),
}
