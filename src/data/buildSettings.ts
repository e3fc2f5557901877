const env = import.meta.env

/** The origin of the back end that is served beside the app; a release has none. */
const localBackend = env.MODE === 'production' ? '' : (globalThis.location?.origin ?? '')

const hosts = (setting = '') => setting.split(',').filter(Boolean)

/** The accounts and addresses of a release. They are given to its build, as `VITE_…` variables. */
export const buildSettings = {
  weChatAppId: env.VITE_WECHAT_APP_ID ?? '',
  weChatAppSecret: env.VITE_WECHAT_APP_SECRET ?? '',
  /** The account id of our own mini program. */
  miniProgramId: env.VITE_MINI_PROGRAM_ID ?? '',
  weChatUniversalLink: env.VITE_WECHAT_UNIVERSAL_LINK ?? '',
  /** The WeChat and QQ open platforms; the local back end plays them where no other address is given. */
  weChatApiUrl: env.VITE_WECHAT_API_URL ?? '/api/wechat',
  qqAppId: env.VITE_QQ_APP_ID ?? '',
  qqUniversalLink: env.VITE_QQ_UNIVERSAL_LINK ?? '',
  qqApiUrl: env.VITE_QQ_API_URL ?? '/api/qq',
  /** The upload host of the cloud storage. */
  uploadUrl: env.VITE_UPLOAD_URL ?? '/api/qiniu',
  /** Push notifications and usage figures. */
  umengAndroidKey: env.VITE_UMENG_ANDROID_KEY ?? '',
  umengIosKey: env.VITE_UMENG_IOS_KEY ?? '',
  umengMessageSecret: env.VITE_UMENG_MESSAGE_SECRET ?? '',
  crashReportDsn: env.VITE_CRASH_REPORT_DSN ?? '',
  userAgreementUrl: env.VITE_USER_AGREEMENT_URL ?? `${localBackend}/api/web/userAgreement`,
  privacyPolicyUrl: env.VITE_PRIVACY_POLICY_URL ?? `${localBackend}/api/web/privacyPolicy`,
  customerServicePhone: env.VITE_CUSTOMER_SERVICE_PHONE ?? (localBackend && '020-88880000'),
  /** The category of restaurants that deliver. */
  takeoutCategoryId: env.VITE_TAKEOUT_CATEGORY_ID ?? (localBackend && '1780000000000000903'),
  /** The picture above the vouchers on sale. */
  voucherBannerUrl:
    env.VITE_VOUCHER_BANNER_URL ?? (localBackend && `${localBackend}/api/picture/1200x420-vouchers`),
  localBackend,
  /** Our own web pages, which may know who is signed in. Separated by commas. */
  trustedWebHosts: hosts(env.VITE_TRUSTED_WEB_HOSTS),
  /** Where links lead to pages of the app: the platform's two web sites. Separated by a comma. */
  linkHosts: hosts(env.VITE_LINK_HOSTS ?? localBackend.replace(/^.*\/\//, '')),
}
