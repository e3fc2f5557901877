import { toString } from 'qrcode'
import type { Feature } from '../feature.ts'
import type { Routes } from '../routes.ts'
import { webPage } from './webPages.ts'

/** In a browser tab of its own the page opens the app first. */
const script = `
  if (top === self)
    for (const link of document.links) link.href = '/?link=' + encodeURIComponent(link.href)`

const addressOf = (path: string) => `vorneluser://page${path}`
const linkTo = ([name, path]: [string, string]) => `<a href="${addressOf(path)}">${name}</a>`
const withCode = async ([name, path]: [string, string]) =>
  linkTo([name, path]) + (await toString(addressOf(path), { type: 'svg', width: 160, margin: 1 }))

const all = (features: Feature[], kind: 'links' | 'codes') =>
  features.flatMap((feature) => Object.entries(feature[kind] ?? {}))

/** A web page that leads to what no button of the app leads to. */
export const linkRoutes = (features: Feature[]): Routes => ({
  'GET /web/links': async () => {
    const codes = await Promise.all(all(features, 'codes').map(withCode))
    const links = all(features, 'links').map(linkTo)
    return webPage('更多页面', `${[...links, ...codes].join('')}<script>${script}</script>`)
  },
})
