import { createApp } from 'vue'
import App from './app/App.vue'
import { loginGuard } from './app/loginGuard'
import { appRoutes } from './app/routes'
import { firstPage } from './app/splash/firstPage'
import { startCrashReports, startServices } from './app/startUp'
import { letMouseActAsFinger } from './framework/mouseAsFinger'
import { pages } from './framework/navigation/pageStack'
import { reportError } from './framework/reportError'
import RequestErrorView from './framework/views/RequestErrorView.vue'
import { shell } from './platform/shell'
import './style.css'

async function main() {
  shell.holdSplash()
  try {
    await startServices()
    void shell.setOrientations(['portraitDown', 'portraitUp']).catch(reportError)
    await startCrashReports()
    runApp(await firstPage())
  } catch (error) {
    console.error(error)
    createApp(RequestErrorView, { class: 'pt-150', onRetry: () => location.reload() }).mount('#app')
  }
  shell.releaseSplash()
}

function runApp(page: string) {
  pages.install(appRoutes, loginGuard)
  void pages.open(page)

  const app = createApp(App)
  app.config.errorHandler = reportError
  app.mount('#app')
  // What nobody sees waits until the first screen is there.
  requestIdleCallback(listenToPhone, { timeout: 1000 })
}

function listenToPhone() {
  letMouseActAsFinger()
  shell.onBackKey(() => void pages.back())
}

void main()
