/*
 * Walks through the shop from the goods to a paid order, and through its ways to find goods. The
 * first test carries one state along: the cart starts with three kinds, gains the apron, and is
 * changed, closed and opened again before two kinds are paid. The second needs no sign-in and
 * recognises goods by buttons that show a price.
 */
import type { Locator } from '@playwright/test'
import { expect, test, type App } from './app'

/**
 * Searches the top page for an App, and the element itself for a Locator, which has no top. A
 * string must match the whole name, while a pattern may match a part of it.
 */
const button = (place: App | Locator, name: string | RegExp) =>
  ('top' in place ? place.top : place).getByRole('button', { name, exact: typeof name === 'string' })
/**
 * Counts kinds, not pieces: it stays at 4 while the noodles go up to 5.
 */
const cartButton = (app: App, count: number) => button(app, `购物车，${count}种商品`)

test('adds goods to the cart, and buys several together', async ({ app, page }) => {
  await app.signIn()
  await app.open('/shopHome')
  await expect(cartButton(app, 3)).toBeVisible()
  await button(app, /澄川里帆布围裙/).click()

  await button(app, '加入购物车').click()
  const sheet = page.getByRole('dialog')
  await sheet.getByRole('radio', { name: '苔绿' }).click()
  await sheet.getByRole('radio', { name: 'L', exact: true }).click()
  await button(sheet, '确定').click()
  const refusal = page.getByText('该规格暂不可售，请重新选择')
  await expect(refusal).toBeVisible()
  await expect(refusal).toBeHidden()
  // Size L stays selected from the refused choice, so a new colour is enough to get the stock of
  // 2.
  await sheet.getByRole('radio', { name: '米白' }).click()
  await expect(sheet.getByText('库存2件')).toBeVisible()
  await sheet.getByRole('radio', { name: '快递' }).click()
  await button(sheet, '确定').click()
  await expect(page.getByText('加入购物车成功')).toBeVisible()
  await cartButton(app, 4).click()

  // The last taps are sent although the page closes.
  const noodles = app.top.getByRole('article').filter({ hasText: '秋收手工挂面' })
  // Three taps take the noodles from 2 to 5, and the page is left right after the last one.
  for (let tap = 0; tap < 3; tap++) await button(noodles, '增加').click()
  await button(app, '返回').click()
  await cartButton(app, 4).click()
  await expect(noodles.getByRole('status')).toHaveText('5')

  await app.top.getByRole('checkbox', { name: '选择澄川里帆布围裙' }).click()
  await app.top.getByRole('checkbox', { name: '选择秋收手工挂面' }).click()
  await expect(app.top.getByText('¥ 302.00')).toBeVisible()
  await button(app, '结算 (2)').click()
  await expect(app.top.getByText('许知夏')).toBeVisible()
  await button(app, '去支付').click()
  await app.top.getByRole('radio', { name: '会员卡支付' }).click()
  await button(app, '立即支付').click()
  await expect(app.top.getByRole('article').first()).toContainText('待使用¥310.0')
  await button(app, '返回').click()
  await expect(app.top.getByRole('article')).toHaveCount(2)
})

test('finds goods by category, keyword and search history', async ({ app, page }) => {
  await app.open('/shopHome')
  await button(app, '粮油').click()
  await button(app, '价格').click()
  await expect(app.top.getByRole('button', { name: /¥/ }).first()).toContainText('冬藏番茄酱')
  await button(app, '筛选').click()
  await button(page.getByRole('dialog'), '蜂蜜甜品').click()
  await button(page.getByRole('dialog'), '确定').click()
  await expect(app.top.getByRole('button', { name: /¥/ })).toHaveCount(4)

  await button(app, '搜索商品').click()
  await app.top.getByRole('textbox').fill('桂花')
  await app.top.getByRole('textbox').press('Enter')
  await expect(app.top.getByRole('button', { name: /¥/ })).toHaveCount(4)
  await button(app, '搜索商品').click()
  // The word comes from the search history this time, and must lead to the same number of goods as
  // typing it.
  await button(app, '桂花').click()
  await expect(app.top.getByRole('button', { name: /¥/ })).toHaveCount(4)
  // One return has to be enough, although two searches were made.
  await button(app, '返回').click()
  await expect(app.top.getByText('优品上新')).toBeVisible()
})
