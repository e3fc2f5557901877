// First, because it says in which order all styles count.
import './style.css'
import { createApp } from 'vue'
import App from './app/App.vue'
import { hasConsent } from './app/consent/consent'
import { loginGuard } from './app/loginGuard'
import { appRoutes } from './app/routes'
import { firstPage } from './app/splash/firstPage'
import { startServices } from './app/startUp'
import { firstScreen } from './data/firstScreen'
import { askForFirstPosts, hasLastKnownPosts } from './features/feed/lists/firstPosts'
import { pages } from './framework/navigation/pageStack'
import { reportError, reportFailedAction } from './framework/reportError'
import { wait } from './framework/timing/wait'
import RequestErrorView from '@/framework/page/RequestErrorView.vue'
import { askSecurely } from './platform/askSecurely'
import { crash } from './platform/crash'
import { shell } from './platform/shell'

async function main() {
  shell.holdSplash()
  crash.keepErrors()
  askSecurely()
  try {
    const { session } = await startServices()
    // Posts that come at once are drawn in one step. Those of the last time need no answer, and whoever has yet to
    // agree to the privacy policy is asked first.
    const posts = hasConsent() && !hasLastKnownPosts() ? askForFirstPosts() : Promise.resolve()
    firstScreen.waitsFor(posts, session)
    await Promise.race([posts.catch(() => {}), wait(100)])
    void shell.setOrientations(['portraitDown', 'portraitUp']).catch(reportError)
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
  app.config.errorHandler = reportFailedAction
  app.mount('#app')
  firstScreen.shown
    .then(() => import('./app/laterServices'))
    .then(({ startLaterServices }) => startLaterServices())
    .catch(reportError)
}

void main()
