import { expect, test, vi } from 'vitest'
import { h, ref } from 'vue'
import { show } from '../views/viewBench'
import DetailTabStrip from './DetailTabStrip.vue'

test('a detail page knows the section at its top, and scrolls to any', async () => {
  const onSection = vi.fn()
  const strip = ref<InstanceType<typeof DetailTabStrip>>()
  const section = (height: number) => h('section', { style: { height: `${height}px` } })
  const place = show(() =>
    h('div', { style: 'height: 300px' }, [
      h(DetailTabStrip, { ref: strip, class: 'scroll-pt-[50px]', onSection }, () =>
        [400, 500, 600].map(section),
      ),
    ]),
  )
  const scroller = place.querySelector('.strip')!
  const sectionAt = async (top: number) => {
    scroller.scrollTo({ top, behavior: 'instant' })
    await vi.waitFor(() => expect(onSection).toHaveBeenLastCalledWith(expect.anything(), top))
    return onSection.mock.lastCall![0]
  }
  // They begin below the bar at 0 (-50), 350 and 850.
  expect([await sectionAt(350), await sectionAt(351), await sectionAt(849), await sectionAt(850)]).toEqual([
    0, 1, 1, 2,
  ])
  strip.value!.scrollToSection(1, -10)
  await vi.waitFor(() => expect(scroller.scrollTop).toBe(340))
  strip.value!.scrollToSection(3)
})
