import { inject, provide, type InjectionKey } from 'vue'
import type { PageRoute } from './pageRoute'

const pageKey: InjectionKey<PageRoute> = Symbol('page')

export const providePage = (route: PageRoute) => provide(pageKey, route)

export function usePage(): PageRoute {
  const route = inject(pageKey)
  if (!route) throw new Error('usePage works only within a page')
  return route
}

export const usePreview = () => inject(pageKey, undefined)?.view.preview
