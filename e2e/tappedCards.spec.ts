import { expect, test } from './app'

const cards = {
  '/course': '周末亲子陶艺体验',
  '/zoneList': '羽毛球场（三号场）',
  '/shopPorductList': '本地农家新米',
  '/restaurantList': '川味小馆',
  '/scenicList': '澄川湿地公园',
}

test('shows picture and name of the tapped card while a page loads', async ({ app, page }) => {
  for (const [list, name] of Object.entries(cards)) {
    await page.request.post('/_test/reset')
    await app.open(list)
    const card = app.top.getByRole('button', { name }).first()
    const picture = await card.locator('img').first().getAttribute('src')
    await app.answer({ path: '*', times: 50, delay: 3000 })
    await app.tap(card)
    const loading = app.top.getByRole('status', { name: '加载中' })
    await expect(loading.getByRole('heading', { name })).toBeVisible()
    await expect(loading.locator('img')).toHaveAttribute('src', picture!)
  }
})
