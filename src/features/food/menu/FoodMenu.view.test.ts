import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { h, reactive } from 'vue'
import CollapsingHead from '@/framework/lists/CollapsingHead.vue'
import { show } from '@/framework/views/testViews'
import { Cart } from '../cart/Cart'
import { FoodCart, MenuCategory } from '../foodRecords'
import FoodMenu from './FoodMenu.vue'
import type { FoodMenuController } from './FoodMenuController'

const category = (id: string, dishes: number) =>
  MenuCategory.fromJson({
    id,
    name: `${id}类`,
    items: Array.from({ length: dishes }, (_, index) => ({
      id: `${id}${index}`,
      foodName: `${id}类第${index}道`,
      saltStatus: 1,
    })),
  })

/** A menu with a short last category, below a head of 100 pixels and a bar of 40. */
async function openMenu() {
  const cart = new Cart({ shopId: '71', isEatInShop: false })
  cart.update(FoodCart.make())
  const host = reactive({
    menu: [category('A', 20), category('B', 1), category('C', 30), category('D', 1)],
    cart,
    openDish: vi.fn(),
    step: vi.fn(),
  })
  const place = show(() =>
    h('div', { style: 'height: 100vh' }, [
      h(CollapsingHead, null, {
        head: () => h('div', { style: 'height: 100px' }),
        bar: () => h('div', { style: 'height: 40px' }),
        default: () => h(FoodMenu, { host: host as never as FoodMenuController }),
      }),
    ]),
  )
  const top = () => {
    const { top, right } = place.querySelector('nav')!.getBoundingClientRect()
    return document.elementFromPoint(right + 20, top + 5)!.closest('article, h2')!.textContent!
  }
  await expect.poll(() => place.querySelector('nav')!.clientHeight).toBeGreaterThan(0)
  const entry = (name: string) => page.getByRole('navigation').getByText(name)
  const marked = () => place.querySelector('[aria-current=true]')!.textContent
  return {
    host,
    entry,
    marked,
    top,
    scroller: place.querySelector('nav')!.parentElement!.parentElement!.parentElement!,
  }
}

test('marks the category at the top after taps and scrolling', async () => {
  const { host, entry, marked, top, scroller } = await openMenu()
  for (const name of ['D类', 'B类', 'C类', 'A类']) {
    await entry(name).click()
    expect(marked()).toBe(name)
    await expect.poll(top).toBe(name)
    await new Promise((resolve) => setTimeout(resolve, 200))
    expect(marked()).toBe(name)
  }
  for (const share of [0.3, 0.45, 0.9, 1, 0.1]) {
    scroller.scrollTop = share * (scroller.scrollHeight - scroller.clientHeight)
    await expect.poll(() => top().startsWith(marked()!)).toBe(true)
  }
  expect(scroller.querySelectorAll('article').length).toBeLessThan(25)

  await entry('D类').click()
  host.menu = host.menu.slice(0, 2)
  await expect.poll(marked).toBe('B类')
})

test('opens a dish by a tap on its row, but not on the plus button', async () => {
  const { host } = await openMenu()
  const row = page.getByRole('article').first()
  await row.getByRole('button', { name: '增加' }).click()
  expect(host.step.mock.calls).toEqual([[expect.objectContaining({ foodId: 'A0', menuId: 'A' }), 1]])
  expect(host.openDish).not.toHaveBeenCalled()
  await row.getByRole('button', { name: 'A类第0道' }).click()
  expect(host.openDish).toHaveBeenCalledOnce()
})

test('shows the count of a dish in each of its categories', async () => {
  const { host } = await openMenu()
  const [first] = host.menu
  host.menu = [MenuCategory.make({ ...first, items: first.items.slice(0, 1) }), { ...first, id: '招牌' }]
  host.cart.update(FoodCart.fromJson({ foodItems: [{ foodId: 'A0', menuId: 'A', foodNumber: 2 }] }))
  const rows = page.getByRole('article').filter({ hasText: 'A类第0道' })
  await expect
    .poll(() => rows.elements().map((row) => row.querySelector('[role=status]')?.textContent))
    .toEqual(['2', '2'])
})
