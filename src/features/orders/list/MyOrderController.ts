import { BaseController } from '@/framework/controllers/BaseController'
import { parseInteger } from '@/data/parsing'

export const orderTabs = [
  { text: '全部', summaryState: '' },
  { text: '待支付', summaryState: '1' },
  { text: '待使用', summaryState: '2' },
  { text: '已完成', summaryState: '5' },
  { text: '已退款', summaryState: '7' },
]

export class MyOrderController extends BaseController {
  currentIndex = 0

  override onInit() {
    const index = parseInteger(this.page.text('typeIndex')) ?? 0
    this.currentIndex = Math.min(Math.max(index, 0), orderTabs.length - 1)
  }
}
