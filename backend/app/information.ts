import type { Routes } from '../routes.ts'

const rows = (count: number) =>
  Array.from(
    { length: count },
    (_, index) => `<p>${index + 1} 栋 ${1 + (index % 3)} 单元：3 月 ${index + 5} 日</p>`,
  )

const articles = [
  {
    id: '1',
    title: '关于小区供水管道检修的通知',
    content: `<p>尊敬的各位业主：</p>
      <p>为保障用水安全，物业将对小区<b>供水管道</b>进行检修，请提前做好储水准备。各楼栋停水日期如下：</p>
      ${rows(14).join('')}
      <p>如有疑问，请致电 <a href="tel:075588460000">0755-8846 0000</a>。</p>`,
  },
]

export const informationRoutes: Routes = {
  'POST /v1/information/getById': ({ body }) => articles.find(({ id }) => id === body.id) ?? null,
}
