import { expect, test } from 'vitest'
import { h } from 'vue'
import { show } from '@/framework/views/testViews'
import ZoneNegotiationSection from './ZoneNegotiationSection.vue'
import { ZoneOrder } from './zoneOrder'

test.each([
  [
    { userType: 0, bookHour: 2, amount: 60, conferStatus: 0 },
    '（待确认）',
    '对方占用2小时',
    '商议人',
    '收入金额￥60',
  ],
  [
    { userType: '1', bookHour: '2', amount: '60.50', conferStatus: 1 },
    '',
    '占用对方2小时',
    '被商议人',
    '支出金额￥60.50',
  ],
  [{ conferStatus: '2' }, '（商议失败）', '占用对方小时', '被商议人', '支出金额￥'],
])('shows the negotiation %o', (zoneConferOrderDetail, mark, ...rows) => {
  const negotiation = ZoneOrder.fromJson({ zoneConferOrderDetail }).zoneConferOrderDetail!
  const text = show(() => h(ZoneNegotiationSection, { negotiation })).textContent!.replace(/\s/g, '')
  expect(text).toContain(`商议信息${mark}商议结果`)
  for (const row of rows) expect(text).toContain(row)
})
