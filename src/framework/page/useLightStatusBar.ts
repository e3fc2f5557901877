/*
 * Keeps the icons of the system's bars readable on the page on top. Pages enter themselves in two
 * shared sets while they are mounted; one watcher combines these with the page stack and tells the
 * shell when the outcome changes. Both hooks belong in a component's setup, since they need its
 * page and its unmounting.
 */
import { computed, onUnmounted, shallowReactive, watch } from 'vue'
import { shell } from '@/platform/shell'
import type { PageRoute } from '../navigation/pageRoute'
import { pages } from '../navigation/pageStack'
import { usePage } from '../navigation/usePage'

const darkPages = shallowReactive(new Set<PageRoute>())
const blackPages = shallowReactive(new Set<PageRoute>())

/** Also an overlay that fills the screen, such as the camera. */
const topPage = computed(() =>
  pages.routes.findLast((route) => route.view.kind === 'page' || darkPages.has(route))!,
)
/**
 * A sheet covers the bottom of a black page, so the buttons turn dark again while the status icons
 * stay light.
 */
const hasSheet = () => pages.routes.at(-1)?.view.transition === 'sheet'

watch(
  [() => darkPages.has(topPage.value), () => blackPages.has(topPage.value) && !hasSheet()],
  ([isDark, isBlack]) => void shell.setBarStyle({ darkIcons: !isDark, darkButtons: !isBlack }),
)

export function useLightStatusBar(isDark: () => boolean) {
  const page = usePage()
  // Immediate, so that the page is entered during setup and not only after the first change.
  watch(isDark, (now) => darkPages[now ? 'add' : 'delete'](page), { immediate: true })
  // Without this the set would hold on to the route after the page is gone.
  onUnmounted(() => darkPages.delete(page))
}

/** For pages that are black down to the system's buttons. */
export function useLightSystemBars() {
  const page = usePage()
  useLightStatusBar(() => true)
  blackPages.add(page)
  onUnmounted(() => blackPages.delete(page))
}
