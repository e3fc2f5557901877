/*
 * Builds a web page of links from what each feature declares under `links` and `codes`; entries
 * under `codes` also get a QR code.
 */
import { toString } from 'qrcode'
import type { Feature } from '../feature.ts'
import type { Routes } from '../routes.ts'
import { addressOf, pageWithLinks } from './webPages.ts'

/**
 * Paths under `/api/` are web pages and stay as they are; others become app links.
 */
const linkTo = ([name, path]: [string, string]) =>
  `<a href="${path.startsWith('/api/') ? path : addressOf(path)}">${name}</a>`
const withCode = async ([name, path]: [string, string]) =>
  linkTo([name, path]) + (await toString(addressOf(path), { type: 'svg', width: 160, margin: 1 }))

/**
 * A feature that lacks this kind adds nothing.
 */
const all = (features: Feature[], kind: 'links' | 'codes') =>
  features.flatMap((feature) => Object.entries(feature[kind] ?? {}))

export const linkRoutes = (features: Feature[]): Routes => ({
  'GET /web/links': async () => {
    const codes = await Promise.all(all(features, 'codes').map(withCode))
    const links = all(features, 'links').map(linkTo)
    return pageWithLinks('更多页面', [...links, ...codes].join(''))
  },
})
