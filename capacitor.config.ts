import type { CapacitorConfig } from '@capacitor/cli'

const config: CapacitorConfig = {
  appId: 'com.vornal846.user',
  appName: '846澄川里',
  webDir: 'dist',
  plugins: {
    // Requests go out natively, because a web view refuses answers from other origins.
    CapacitorHttp: { enabled: true },
    SplashScreen: { launchAutoHide: false },
  },
}

export default config
