/*
 * Provides the sample notices of the noticeboard. The one about the water supply is dated relative
 * to today, the others have fixed dates.
 */
import { dayText, daysFromNow, daysUntil, shortDay } from '../days.ts'

const times = '9:00 至 17:00'

/** The water is turned off for one building a day, starting on Friday. */
const dayOf = (building: number) => shortDay(daysFromNow(daysUntil('五') + building - 1))
/**
 * Uses the same dates and hours as the first notice, so that the two cannot disagree.
 */
export const waterWarning = () => `${dayOf(1)}起分楼栋暂停供水（${times}），请提前储水。`

/**
 * The unit numbers run 1, 2, 3 and start again, so building 4 has unit 1 once more.
 */
const buildings = () =>
  Array.from(
    { length: 14 },
    (_, index) => `<p>${index + 1} 栋 ${1 + (index % 3)} 单元：${dayOf(index + 1)}</p>`,
  )

/**
 * A function, so that the relative dates are worked out at each call and not once at startup.
 */
export const sampleNotices = () => [
  {
    id: '1',
    title: '关于小区供水管道检修的通知',
    createTime: `${dayText(daysFromNow(-1))} 10:00`,
    content: `<p>尊敬的各位业主：</p>
      <p>为保障用水安全，物业将对小区<b>供水管道</b>进行检修，请提前做好储水准备。各楼栋停水日期如下，时间均为 ${times}：</p>
      ${buildings().join('')}
      <p>如有疑问，请致电 <a href="tel:02088880000">020-88880000</a>。</p>`,
  },
  {
    id: '2',
    title: '邻里中心二楼多功能厅元旦期间开放时间调整，请各位邻居留意并提前安排好自己的活动',
    createTime: '2026-12-26 16:30',
    content: '<p>1 月 1 日至 3 日开放时间为 10:00 至 17:00，4 日起恢复正常。</p>',
  },
  {
    id: '3',
    title: '周六上午中心广场有旧衣回收车',
    createTime: '2026-12-24 09:12',
    content: '<p>9:00 至 11:30，请洗净后打包送来。</p>',
  },
]
