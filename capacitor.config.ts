import type { CapacitorConfig } from '@capacitor/cli'

const config: CapacitorConfig = {
  appId: 'com.vornal846.user',
  appName: '846澄川里',
  webDir: 'dist',
  // What goes to the plugins holds tokens and signatures.
  loggingBehavior: 'none',
  plugins: {
    SplashScreen: { launchAutoHide: false },
  },
}

export default config
