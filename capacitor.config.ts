import type { CapacitorConfig } from '@capacitor/cli'

const config: CapacitorConfig = {
  appId: 'com.vornal846.user',
  appName: '846澄川里',
  webDir: 'dist',
  // Plugin calls contain tokens and signatures.
  loggingBehavior: 'none',
  plugins: {
    // A fading splash screen leaves strips at the top and bottom on Android 12 to 14.
    SplashScreen: { launchAutoHide: false, launchFadeOutDuration: 0 },
  },
}

export default config
