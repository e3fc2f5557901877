import { inject, provide, type InjectionKey } from 'vue'

const shownKey: InjectionKey<() => boolean> = Symbol('shown')

export const useShown = () => inject(shownKey, () => true)

export function provideShown(isShown: () => boolean) {
  const isOuterTabShown = useShown()
  provide(shownKey, () => isOuterTabShown() && isShown())
}
