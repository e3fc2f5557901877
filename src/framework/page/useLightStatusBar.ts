import { onUnmounted, shallowReactive, watch } from 'vue'
import { shell } from '@/platform/shell'
import type { PageRoute } from '../navigation/pageRoute'
import { pages } from '../navigation/pageStack'
import { usePage } from '../navigation/usePage'

const darkPages = shallowReactive(new Set<PageRoute>())
watch(
  () => !!pages.current && darkPages.has(pages.current),
  (isDark) => void shell.setBarStyle({ darkIcons: !isDark }),
)

export function useLightStatusBar(isDark: () => boolean) {
  const page = usePage()
  watch(isDark, (now) => darkPages[now ? 'add' : 'delete'](page), { immediate: true })
  onUnmounted(() => darkPages.delete(page))
}
