/*
 * Serves a page with a QR code for each sample table, which leads to that table's ordering page.
 */
import { toDataURL } from 'qrcode'
import { webPage } from '../app/webPages.ts'
import type { Routes } from '../routes.ts'

export const tables = {
  '老街牛肉面馆 3 号桌点餐': '/orderFoodhome?id=71&secretKey=table3',
  '老街牛肉面馆 8 号桌点餐': '/orderFoodhome?id=71&secretKey=table8',
}

export const tableCodeRoutes: Routes = {
  'GET /web/tables': async () => {
    const codes = Object.entries(tables).map(async ([name, path]) => {
      const picture = await toDataURL(`vorneluser://page${path}`, { width: 240 })
      return `<h2>${name}</h2><img src="${picture}" alt="${name}">`
    })
    // `Promise.all` keeps the order of `tables`, whichever picture is ready first.
    return webPage('桌码', (await Promise.all(codes)).join(''))
  },
}
