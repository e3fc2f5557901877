import { inject, provide, type InjectionKey } from 'vue'

const shownKey: InjectionKey<() => boolean> = Symbol('shown')

/** Whether the tab that a view stands on is the one in view; always, without tabs. */
export const useShown = () => inject(shownKey, () => true)

export function provideShown(isShown: () => boolean) {
  const isTabAroundShown = useShown()
  provide(shownKey, () => isTabAroundShown() && isShown())
}
