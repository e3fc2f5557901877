import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { defineComponent, h, onMounted, ref } from 'vue'
import { show, untilStill } from '../views/testViews'
import LazyIndexedStack from './LazyIndexedStack.vue'
import PageTabBar from './PageTabBar.vue'
import TabPages from './TabPages.vue'
import TextTabStrip from './TextTabStrip.vue'

const tabs = ['全部', '待付款', '待使用', '已完成']

function pageMaker() {
  const made: number[] = []
  const Page = defineComponent({
    props: { index: { type: Number, required: true } },
    setup(props) {
      onMounted(() => made.push(props.index))
      return () => h('input', { 'aria-label': `页${props.index}` })
    },
  })
  return { made, Page }
}

test('shows the page of a tapped tab, and creates only pages that are seen', async () => {
  const { made, Page } = pageMaker()
  const index = ref(0)
  const chosen = { modelValue: index, 'onUpdate:modelValue': (now: number) => (index.value = now) }
  const model = () => ({ ...chosen, modelValue: index.value })
  const place = show(() => [
    h(PageTabBar, { ...model(), tabs }),
    h(
      'div',
      { style: 'height: 100px' },
      h(TabPages, { ...model(), count: 4 }, { default: (slot: { index: number }) => h(Page, slot) }),
    ),
  ])
  await page.getByLabelText('页0').fill('写到一半')
  await page.getByRole('tab', { name: '已完成' }).click()
  await expect.element(page.getByLabelText('页3')).toBeInViewport()
  await page.getByRole('tab', { name: '全部' }).click()
  await expect.element(page.getByLabelText('页0')).toHaveValue('写到一半')
  expect(made).toEqual([0, 3])

  // A swipe.
  const strip = place.querySelector('[role=tabpanel]')!.parentElement!
  strip.scrollTo({ left: strip.clientWidth, behavior: 'smooth' })
  await expect.element(page.getByRole('tab', { name: '待付款' })).toHaveAttribute('aria-selected', 'true')
  await expect.element(page.getByLabelText('页1')).toBeInViewport()
})

test('creates `fresh` pages each time they are seen', async () => {
  const { made, Page } = pageMaker()
  const index = ref(1)
  const chosen = { 'onUpdate:modelValue': (now: number) => (index.value = now), count: 3, fresh: true }
  show(() =>
    h(
      TabPages,
      { ...chosen, modelValue: index.value },
      { default: (slot: { index: number }) => h(Page, slot) },
    ),
  )
  for (const next of [2, 0, 1]) {
    const left = page.getByLabelText(`页${index.value}`)
    index.value = next
    await expect.element(page.getByLabelText(`页${next}`)).toBeInViewport()
    await expect.element(left).not.toBeInTheDocument()
  }
  expect(made).toEqual([1, 2, 0, 1])
})

test.each([
  ['early', 0.2],
  ['late', 0.7],
])('returns to a tab that is tapped %s in the scroll to the next one', async (_, share) => {
  const index = ref(0)
  const shown: number[] = []
  const update = (now: number) => shown.push((index.value = now))
  const place = show(() =>
    h(
      TabPages,
      { modelValue: index.value, 'onUpdate:modelValue': update, count: 3 },
      { default: (slot: { index: number }) => `页${slot.index}` },
    ),
  )
  const strip = place.querySelector('[role=tabpanel]')!.parentElement!
  const position = () => strip.scrollLeft / strip.clientWidth
  index.value = 1
  while (position() < share) await new Promise(requestAnimationFrame)
  index.value = 0
  await untilStill(position)
  expect([position(), index.value, shown]).toEqual([0, 0, []])
})

test('creates a view when it is first shown, and keeps it', async () => {
  const { made, Page } = pageMaker()
  const index = ref(1)
  show(() =>
    h(LazyIndexedStack, { index: index.value }, { default: (slot: { index: number }) => h(Page, slot) }),
  )
  await page.getByLabelText('页1').fill('写到一半')
  index.value = 0
  await expect.element(page.getByLabelText('页0')).toBeVisible()
  await expect.element(page.getByLabelText('页1')).not.toBeVisible()
  index.value = 1
  await expect.element(page.getByLabelText('页1')).toHaveValue('写到一半')
  expect(made).toEqual([1, 0])
})

test('passes no taps to a hidden view, even if its content is `visible`', async () => {
  const index = ref(0)
  const taps: number[] = []
  const button = (slot: { index: number }) =>
    h('button', { style: 'visibility: visible', onClick: () => taps.push(slot.index) }, `按钮${slot.index}`)
  show(() => h(LazyIndexedStack, { index: index.value }, { default: button }))
  for (const next of [1, 0]) {
    index.value = next
    await page.getByText(`按钮${next}`).click()
  }
  expect(taps).toEqual([1, 0])
})

test('keeps the widths of text tabs and reports every tap', async () => {
  const selected = ref(0)
  const taps: number[] = []
  const choose = (index: number) => taps.push((selected.value = index))
  const strip = { items: ['全部', null, '好评'], 'onUpdate:selectedIndex': choose }
  show(() => h(TextTabStrip, { ...strip, selectedIndex: selected.value }))
  const tab = (name: string) => page.getByRole('tab', { name })
  const widths = () => ['全部', '好评'].map((name) => tab(name).element().getBoundingClientRect().width)
  const before = widths()
  await expect.element(tab('全部')).toHaveAttribute('aria-selected', 'true')
  await tab('好评').click()
  await expect.element(tab('好评')).toHaveAttribute('aria-selected', 'true')
  expect(widths()).toEqual(before)
  await tab('好评').click()
  expect(taps).toEqual([2, 2])
})
