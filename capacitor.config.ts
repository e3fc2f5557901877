import type { CapacitorConfig } from '@capacitor/cli'

const config: CapacitorConfig = {
  appId: 'com.vornal846.user',
  appName: '846澄川里',
  webDir: 'dist',
  // What goes to the plugins holds tokens and signatures.
  loggingBehavior: 'none',
  plugins: {
    // A splash screen that fades leaves strips over the page's ends on Android 12 to 14.
    SplashScreen: { launchAutoHide: false, launchFadeOutDuration: 0 },
  },
}

export default config
