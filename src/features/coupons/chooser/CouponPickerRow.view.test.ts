import { h, reactive } from 'vue'
import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { pages } from '@/framework/navigation/pageStack'
import PageStackView from '@/framework/navigation/PageStackView.vue'
import { show } from '@/framework/views/testViews'
import { CouponPicker } from './CouponPicker'
import { CouponBizType, UsableCoupon } from './usableCoupons'
import CouponPickerRow from './CouponPickerRow.vue'

const coupon = (couponTitle: string, reducePrice: number) =>
  UsableCoupon.make({ orderNo: couponTitle, couponTitle, coupon: { reducePrice } })

function showRow(fields: Partial<CouponPicker>) {
  const picker = reactive(Object.assign(new CouponPicker(CouponBizType.scenic), fields)) as CouponPicker
  picker.select = vi.fn()
  pages.show(() => h(CouponPickerRow, { picker }))
  show(() => h(PageStackView))
  return picker
}

const usableCoupons = [coupon('代金券', 5), coupon('体验券', 8)]
test.each([
  [{ maxReduction: 30 }, '暂无可用优惠券'],
  [{ isLoadingCoupons: true }, '未选择优惠券'],
  [{ usableCoupons, maxReduction: '20.0' }, '未选择优惠券  最高20元可用'],
  [{ usableCoupons }, '未选择优惠券'],
  [{ usableCoupons, maxReduction: 20, isLoadingCoupons: true }, '未选择优惠券  最高20元可用'],
  [{ usableCoupons, selected: usableCoupons[0], reduction: 2.5 }, '-￥2.5'],
])('shows %o as "%s"', async (fields, text) => {
  showRow(fields)
  await expect
    .element(page.getByRole('button').last())
    .toHaveTextContent(text, { normalizeWhitespace: false })
})

test('opens the sheet with the selected coupon ticked, and selects another', async () => {
  const picker = showRow({ usableCoupons, selected: usableCoupons[0] })
  await page.getByRole('button').last().click()
  await expect.element(page.getByRole('radio', { name: '代金券' })).toBeChecked()
  await page.getByRole('radio', { name: '体验券' }).click()
  await page.getByText('确定').click()
  expect(picker.select).toHaveBeenCalledWith(usableCoupons[1])
  await expect.element(page.getByRole('radio').first()).not.toBeInTheDocument()
})
