import { expect, test } from 'vitest'
import { h, ref } from 'vue'
import { show } from '../views/testViews'
import VerticalPager from './VerticalPager.vue'

test('creates only pages near the current one, which know whether they are current or next', async () => {
  const items = ref(['甲', '乙', '丙'])
  const current = ref(0)
  const place = show(() =>
    h('div', { style: 'height: 400px' }, [
      h(
        VerticalPager<string>,
        {
          items: items.value,
          modelValue: current.value,
          'onUpdate:modelValue': (now: number | undefined) => (current.value = now!),
        },
        {
          default: (page: { item: string; isCurrent: boolean; isNext: boolean }) =>
            `${page.item}${page.isCurrent ? '在看 ' : page.isNext ? '下一个 ' : ' '}`,
        },
      ),
    ]),
  )
  const pager = place.querySelector<HTMLElement>('.snap-y')!
  const made = () => place.textContent.trim()
  expect(made()).toBe('甲在看 乙下一个')

  // The page changes in the middle of a swipe.
  pager.style.scrollSnapType = 'none'
  pager.scrollTop = 190
  await new Promise(requestAnimationFrame)
  expect(made()).toBe('甲在看 乙下一个')
  pager.scrollTop = 210
  await expect.poll(made).toBe('甲 乙在看 丙下一个')

  pager.scrollTop = 800
  await expect.poll(made).toBe('甲 乙 丙在看')
  items.value = [...items.value, ...'丁戊己庚辛']
  await expect.poll(made).toBe('甲 乙 丙在看 丁下一个')
  current.value = 6
  await expect.poll(() => pager.scrollTop).toBe(2400)
  expect(made()).toBe('乙 丙 丁 庚在看 辛下一个')
})
