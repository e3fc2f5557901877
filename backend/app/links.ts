import type { Feature } from '../feature.ts'
import type { Routes } from '../routes.ts'
import { webPage } from './webPages.ts'

/** In a browser tab of its own the page opens the app first. */
const script = `
  if (top === self)
    for (const link of document.links) link.href = '/?link=' + encodeURIComponent(link.href)`

const linkTo = ([name, path]: [string, string]) => `<a href="vorneluser://page${path}">${name}</a>`

/** A web page that leads to what no button of the app leads to. */
export const linkRoutes = (features: Feature[]): Routes => ({
  'GET /web/links': () => {
    const links = features.flatMap(({ links = {} }) => Object.entries(links))
    return webPage('更多页面', `${links.map(linkTo).join('')}<script>${script}</script>`)
  },
})
