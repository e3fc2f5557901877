import { createApp } from 'vue'
import { firstScreen } from '@/data/firstScreen'
import { prefetchFirstPosts, hasLastKnownPosts } from '@/features/feed/lists/firstPosts'
import { pages } from '@/framework/navigation/pageStack'
import RequestErrorView from '@/framework/page/RequestErrorView.vue'
import { reportError, reportFailedAction } from '@/framework/reportError'
import { wait } from '@/framework/timing/wait'
import { isOnlineNow } from '@/net/connectivity'
import { upgradeInsecureRequests } from '@/platform/insecureUrls'
import { crash } from '@/platform/crash'
import { shell } from '@/platform/shell'
import App from '../App.vue'
import { hasConsent } from '../consent/consent'
import { loginGuard } from '../loginGuard'
import { appRoutes } from '../routes'
import { firstPage } from '../splash/firstPage'
import { startServices } from './services'

/**
 * What starts when:
 * 1. Before the first page: stored values and settings (`services.ts`), and the request for the first posts.
 * 2. The first page.
 * 3. Once the first screen is drawn: everything else (`afterFirstScreen.ts`).
 * 4. Once the home page is there as well: session, links, push, position (`startHome.ts`).
 */
export async function start() {
  shell.holdSplash()
  crash.keepErrors()
  upgradeInsecureRequests()
  try {
    const { session } = await startServices()
    const wasOnline = isOnlineNow()
    // Stored posts are shown without a request. Before the privacy consent nothing is requested.
    const posts = hasConsent() && !hasLastKnownPosts() ? prefetchFirstPosts() : Promise.resolve()
    firstScreen.waitsFor(posts, session)
    // Posts that arrive this quickly are drawn with the first frame.
    await Promise.race([posts.catch(() => {}), wait(100)])
    void shell.setOrientations(['portraitDown', 'portraitUp']).catch(reportError)
    showFirstPage(await firstPage())
    firstScreen.shown
      .then(() => import('./afterFirstScreen'))
      .then(async ({ startAfterFirstScreen }) => startAfterFirstScreen(await wasOnline))
      .catch(reportError)
  } catch (error) {
    console.error(error)
    createApp(RequestErrorView, { class: 'pt-150', onRetry: () => location.reload() }).mount('#app')
  }
  shell.releaseSplash()
}

function showFirstPage(page: string) {
  pages.install(appRoutes, loginGuard)
  void pages.open(page)
  const app = createApp(App)
  app.config.errorHandler = reportFailedAction
  app.mount('#app')
}
