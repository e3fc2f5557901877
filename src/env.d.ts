/// <reference types="unplugin-icons/types/vue" />

/** The files in env/, keyed by environment. */
declare const __ENVIRONMENTS__: Record<string, Record<string, string>>

interface ImportMetaEnv {
  readonly VITE_WECHAT_APP_ID?: string
  readonly VITE_WECHAT_APP_SECRET?: string
  readonly VITE_WECHAT_UNIVERSAL_LINK?: string
  readonly VITE_WECHAT_API_URL?: string
  readonly VITE_MINI_PROGRAM_ID?: string
  readonly VITE_QQ_APP_ID?: string
  readonly VITE_QQ_API_URL?: string
  readonly VITE_UPLOAD_URL?: string
  readonly VITE_CUSTOMER_SERVICE_PHONE?: string
  readonly VITE_CRASH_REPORT_DSN?: string
  readonly VITE_USER_AGREEMENT_URL?: string
  readonly VITE_PRIVACY_POLICY_URL?: string
  readonly VITE_TRUSTED_WEB_HOSTS?: string
  readonly VITE_LINK_HOSTS?: string
  readonly VITE_TAKEOUT_CATEGORY_ID?: string
  readonly VITE_VOUCHER_BANNER_URL?: string
  readonly VITE_INSTALL_CHANNEL?: string
  readonly VITE_BAIDU_MAP_KEY?: string
  readonly VITE_QQ_UNIVERSAL_LINK?: string
  readonly VITE_UMENG_ANDROID_KEY?: string
  readonly VITE_UMENG_IOS_KEY?: string
  readonly VITE_UMENG_MESSAGE_SECRET?: string
}

declare module 'libheif-js/libheif-wasm/libheif-bundle.mjs' {
  interface HeifImage {
    get_width(): number
    get_height(): number
    is_primary(): boolean
    /** Fills in the pixels, or gives null when they can't be decoded. */
    display(pixels: ImageData, done: (pixels: ImageData | null) => void): void
  }
  export default function load(): {
    HeifDecoder: new () => { decode(file: ArrayBuffer): HeifImage[] }
  }
}
