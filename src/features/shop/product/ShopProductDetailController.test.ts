import { expect, test } from 'vitest'
import { markPaidListsStale } from '@/framework/controllers/dataChanged'
import { attachToPage } from '@/framework/controllers/testPages'
import { QVLoadingStatus } from '@/framework/loadingStates'
import { toasts } from '@/framework/overlays/testToasts'
import { useBackend } from '@/net/testBackend'
import { createShopOrder } from '../checkout/shopOrderRequests'
import { ShopProductDetailController } from './ShopProductDetailController'

const around = useBackend()

/** An apron in three colours and two sizes. Green L doesn't exist, blue M is out of stock, and two of white L are left. */
async function openApron(input: Record<string, unknown> = {}) {
  const detail = attachToPage(new ShopProductDetailController(), { id: '澄川里帆布围裙', ...input })
  await detail.loadAndMarkCompleted()
  const choose = (attribute: number, name: string) =>
    detail.choose(
      attribute,
      detail.product.attributeList[attribute].attrValueList.find(({ valueName }) => valueName === name)!,
    )
  return { detail, choose }
}

test.each([
  { skuId: '靛蓝 L', expected: '已选： 靛蓝 + L' },
  { skuId: '没有这种', expected: '已选： 米白 + M' },
  { skuId: '', expected: '已选： 米白 + M' },
])('selects $expected when opened with the variant "$skuId"', async ({ skuId, expected }) => {
  const { detail } = await openApron({ skuId })
  expect(detail.selectedSpecText).toBe(expected)
})

test('updates the stock after an order', async () => {
  const { detail } = await openApron({ skuId: '米白 L' })
  detail.quantity = 2
  const { productId, id: skuId } = detail.selectedSku
  await createShopOrder({ source: 1, productId, skuId, count: 1, waybillType: 0 })
  markPaidListsStale()
  await expect.poll(() => detail.selectedSku).toMatchObject({ id: skuId, stock: 1 })
  expect(detail.quantity).toBe(1)
})

test('sells nothing for a combination that doesn’t exist', async () => {
  const { detail, choose } = await openApron()
  choose(0, '苔绿')
  const { id, price } = detail.selectedSku
  choose(1, 'L')
  expect(detail.selectedSpecText).toBe('已选： 苔绿 + L')
  expect([detail.selectedSku.id, detail.selectedSku.price]).toEqual([id, price])
  expect(detail.takePurchase()).toBeNull()
  expect(toasts.at(-1)).toBe('该规格暂不可售，请重新选择')
  choose(0, '靛蓝')
  expect(detail.takePurchase()).toMatchObject({ productId: '澄川里帆布围裙', skuId: '靛蓝 L' })
})

test.each([
  { skuId: '米白 M', colour: '苔绿', quantity: 5 },
  { skuId: '靛蓝 L', colour: '米白', quantity: 2 },
  { skuId: '米白 M', colour: '靛蓝', quantity: 1 },
])(
  'reduces a count of 5 to $quantity when $skuId changes to $colour',
  async ({ skuId, colour, quantity }) => {
    const { detail, choose } = await openApron({ skuId })
    detail.quantity = 5
    choose(0, colour)
    expect(detail.quantity).toBe(quantity)
  },
)

test.each([
  { product: '澄川里帆布围裙', expressType: '1', expected: 1 },
  { product: '澄川里帆布围裙', expressType: '', expected: 0 },
  { product: '周末鲜花束', expressType: '1', expected: 0 },
  { product: '山泉冷泡茶礼盒（含玻璃壶与两只杯子）', expressType: '0', expected: 1 },
])(
  'selects the delivery type $expected for $product when "$expressType" is requested',
  async ({ product, expressType, expected }) => {
    const { detail } = await openApron({ id: product, expressType })
    expect(detail.takePurchase()).toMatchObject({ expressType: expected })
  },
)

test('keeps the selection when it loads again', async () => {
  const { detail, choose } = await openApron({ skuId: '米白 M' })
  choose(0, '靛蓝')
  choose(1, 'L')
  Object.assign(detail, { quantity: 3, deliveryType: 1 })
  await detail.loadAndMarkCompleted()
  expect(detail.takePurchase()).toMatchObject({ skuId: '靛蓝 L', count: 3, expressType: 1 })
})

test('can reload a product whose variants have failed to load', async () => {
  await around.backend.answer({ path: '/v2/product/sku/listByParams', status: 500 })
  const { detail } = await openApron()
  expect(detail.loadingStatus).toBe(QVLoadingStatus.failed)
  await detail.loadAndMarkCompleted()
  expect(detail.takePurchase()).toMatchObject({ skuId: '米白 M' })
})
