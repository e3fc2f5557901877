import type { Locator, Page } from '@playwright/test'
import { expect, test, type App } from './app'

const dish = (app: App, name: string) => app.top.getByRole('article').filter({ hasText: name })
const add = (app: App, name: string) => app.tap(dish(app, name).getByRole('button', { name: '增加' }))
const cart = (app: App, count: number) => app.top.getByRole('button', { name: `购物车，${count}件` })
const button = (place: App | Page | Locator, name: string) =>
  ('top' in place ? place.top : place).getByRole('button', { name, exact: true })

test('orders the dishes of the cart for delivery, and pays for them', async ({ app, page }) => {
  await app.signIn()
  await app.open('/takeOuthome?id=71')
  await app.tap(button(dish(app, '红烧牛肉面'), '选规格'))
  await page.getByRole('radio', { name: '特辣' }).click()
  await page.getByRole('radio', { name: '加面' }).click()
  await expect(page.getByText('已选规格：特辣、加面')).toBeVisible()
  await button(page, '加入购物车').click()
  await expect(cart(app, 1)).toBeVisible()

  // The last taps are sent although the page closes.
  await button(app, '凉菜小食').click()
  for (let tap = 0; tap < 3; tap++) await add(app, '凉拌黄瓜')
  await button(app, '凉拌黄瓜').click()
  await expect(app.top.getByText('商品详情')).toBeVisible()
  await expect(app.top.getByRole('status')).toHaveText('3')
  await button(app, '减少').click()
  await button(app, '返回').click()
  await expect(cart(app, 3)).toBeVisible()

  await button(app, '去结算').click()
  await expect(app.top.getByText('￥45', { exact: true })).toBeVisible()
  await app.top.getByRole('tab', { name: '外送' }).click()
  await expect(app.top.getByText('￥50', { exact: true })).toBeVisible()
  await button(app, '去支付').click()
  await expect(app.top.getByText('收银台')).toBeVisible()
  await expect(app.top.getByText('￥50.0')).toBeVisible()
  const [{ body }] = await app.requests('/v1/food/order/create')
  expect(body).toMatchObject({
    shopId: '71',
    deliveryMethod: 1,
    userAddressId: 'a1',
    items: [
      { foodId: '红烧牛肉面', foodNumber: 1, specNames: '特辣、加面' },
      { foodId: '凉拌黄瓜', foodNumber: 2 },
    ],
  })

  await app.top.getByRole('radio', { name: '会员卡支付' }).click()
  await button(app, '立即支付').click()
  await expect(app.top.getByRole('article').first()).toContainText('待使用')
  await button(app, '返回').click()
  await expect(cart(app, 0)).toBeVisible()
})

test('updates delivery times on return to the app, and empties the cart when an order arrives late', async ({
  app,
}) => {
  await app.signIn()
  await app.open('/takeOuthome?id=71')
  await button(app, '凉菜小食').click()
  await add(app, '凉拌黄瓜')
  const passed = [{ text: '今天', children: [{ datetime: '2020-01-01 10:00', text: '过去' }] }]
  await app.answer({ path: '/v1/food/times', body: { code: 200, data: passed } })
  await button(app, '去结算').click()
  await expect(app.top.getByText('今天 过去')).toBeVisible()
  await app.phone("phone.shell.emit('lifecycle', 'resumed')")
  await expect(app.top.getByText('今天 过去')).toBeHidden()

  await app.answer({ path: '/v1/food/order/create', delay: 2000 })
  await button(app, '去支付').click()
  await button(app, '返回').click()
  await expect(cart(app, 1)).toBeVisible()
  await expect(cart(app, 0)).toBeVisible()
})

const table = '/orderFoodhome?id=71&secretKey=table3'
async function choose(app: App, name: string) {
  await app.top.getByRole('navigation').getByText('凉菜小食').click()
  await add(app, name)
}

test('shares cart and order between two phones at a table, also after a lost connection', async ({
  app,
  neighbour,
  page,
}) => {
  test.slow()
  await app.signIn()
  await Promise.all([app.open(table), neighbour.open(table)])
  await choose(app, '凉拌黄瓜')
  await expect(cart(neighbour, 1)).toBeVisible()
  await choose(neighbour, '凉拌黄瓜')
  await expect(cart(app, 2)).toBeVisible()

  await page.request.post('/_test/cut', { data: { userId: '13900000000' } })
  await add(app, '葱油饼')
  await expect(cart(neighbour, 3)).toBeVisible()
  await add(neighbour, '红油抄手')
  await expect(cart(app, 4)).toBeVisible()

  await button(app, '选好了').click()
  await button(app, '确认下单').click()
  await expect(app.top.getByText('下单完成，菜品制作中')).toBeVisible()
  await expect(neighbour.top.getByText('菜单详情')).toBeVisible()
  await expect(neighbour.top.getByText('¥39', { exact: true })).toBeVisible()
})

test('adds dishes to a table’s order, and pays one bill for all', async ({ app }) => {
  await app.signIn()
  await app.open(table)
  await choose(app, '葱油饼')
  await expect(cart(app, 1)).toBeVisible()
  await button(app, '选好了').click()
  await button(app, '确认下单').click()
  await expect(app.top.getByText('下单完成，菜品制作中')).toBeVisible()
  await button(app, '加菜').click()
  await choose(app, '红油抄手')
  await expect(cart(app, 1)).toBeVisible()
  await button(app, '选好了').click()
  await expect(app.top.getByText('已点菜品')).toBeVisible()
  await button(app, '确认下单').click()
  await button(app, '¥20 去支付').click()

  // Leaving the cashier without a payment returns to the table.
  await expect(app.top.getByText('￥20.0')).toBeVisible()
  const data = { foodItems: [{ foodId: '葱油饼', foodNumber: 2 }] }
  await app.answer({ path: '/v1/food/cart/get', body: { code: 200, data } })
  await button(app, '返回').click()
  await button(app.page, '确定').click()
  await expect(button(app, '购物车里还有2份菜品没有下单，去加菜')).toBeVisible()
  await button(app, '¥20 去支付').click()
  await app.top.getByRole('radio', { name: '会员卡支付' }).click()
  await button(app, '立即支付').click()
  await expect(app.top.getByRole('article').first()).toContainText('待评价')
  await expect(app.top.getByRole('article').filter({ hasText: '共2件' })).toHaveCount(1)
})
