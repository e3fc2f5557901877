/*
 * Draws a PNG for whatever name is requested. The name alone decides the size, colours and scene,
 * through numbers that look random but repeat, so a picture stays the same across requests and
 * restarts. The query can ask for a smaller width. The path runs from the name to SVG text and
 * then to a bitmap, which is kept for the next request of the same drawing.
 */
import { Resvg } from '@resvg/resvg-js'
import { Raw, type Routes } from '../routes.ts'

/** Colours of sky, light, near and far. */
const palettes = [
  ['#ffd9c7', '#fff4e3', '#f08a6e', '#c95b4f'],
  ['#bfe3ef', '#fdfbef', '#5fa8b8', '#2f6f86'],
  ['#d9ecc9', '#fffbe0', '#84b56a', '#4c7f4f'],
  ['#e5d8f5', '#fff1f6', '#a58ad1', '#6b559e'],
  ['#ffe7a8', '#fffaf0', '#eeb04a', '#b9773a'],
  ['#cfd8ea', '#fdf6ec', '#7d90b8', '#46567f'],
  ['#f9cfd8', '#fffaf7', '#e27a95', '#a34a6b'],
  ['#c9eadf', '#fbfff2', '#56b39a', '#2b7a70'],
]
/**
 * Scenes skip the first of the four colours, because draw has already filled the background with
 * it.
 */
type Palette = string[]

/** Drawn on a square of 60. The middle is visible in every aspect ratio. */
const scenes: ((colors: Palette, turn: number) => string)[] = [
  // Hills under the sun.
  ([, light, near, far], turn) =>
    `<circle cx="${18 + turn * 24}" cy="19" r="6" fill="${light}"/>
     <path d="M-30 42Q5 18 30 36T90 28V90H-30Z" fill="${near}" fill-opacity=".55"/>
     <path d="M-30 50Q10 34 32 46T90 40V90H-30Z" fill="${far}"/>`,
  // A boat on the water.
  ([, light, near, far], turn) =>
    `<circle cx="40" cy="20" r="8" fill="${light}"/><path d="M-30 38H90V90H-30Z" fill="${near}"/>
     <path d="M${20 + turn * 8} 37h16l-4 6h-9ZM${27 + turn * 8} 18v17h-9Z" fill="${far}"/>
     <path d="M${29 + turn * 8} 22v13h7Z" fill="${light}"/>
     <path d="M4 50h14M30 48h18M16 56h20" stroke="${light}" stroke-width=".8" stroke-opacity=".6"/>`,
  // Houses with lit windows.
  ([, light, near, far], turn) =>
    `<path d="M-30 36H6V26h12v14h8V20h${10 + turn * 6}v18h10V28h12v10H90V90H-30Z" fill="${near}"/>
     <path d="M-30 46H12V36h14v12h12V34h14v12H90V90H-30Z" fill="${far}"/>
     <path d="M16 40h2v3h-2zM21 40h2v3h-2zM42 38h2v3h-2zM46 43h2v3h-2zM42 48h2v3h-2z" fill="${light}"/>`,
  // A cup on a table.
  ([, light, near, far], turn) =>
    `<path d="M-30 42H90V90H-30Z" fill="${near}" fill-opacity=".6"/><ellipse cx="30" cy="45" rx="15" ry="3.5" fill="${far}" fill-opacity=".35"/>
     <path d="M20 28h20v6a10 10 0 0 1-20 0Z" fill="${light}"/><path d="M40 30h3a3 3 0 0 1 0 7h-4" fill="none" stroke="${light}" stroke-width="2"/>
     <ellipse cx="30" cy="28" rx="10" ry="2.2" fill="${far}"/>
     <path d="M27 23q${-3 + turn * 6}-4 0-8M33 23q${3 - turn * 6}-4 0-8" fill="none" stroke="${light}" stroke-width="1.2" stroke-linecap="round"/>`,
  // A flower.
  ([, light, near, far], turn) =>
    `<path d="M30 34Q${26 + turn * 8} 46 30 90" fill="none" stroke="${far}" stroke-width="2"/>
     <path d="M29 50q-12-2-14-11 12 0 14 11ZM31 55q10-2 13-11-12 1-13 11Z" fill="${far}"/>
     <g fill="${near}" transform="rotate(${turn * 60} 30 26)">${[0, 60, 120, 180, 240, 300]
       .map((angle) => `<ellipse cx="30" cy="17" rx="5" ry="8" transform="rotate(${angle} 30 26)"/>`)
       .join('')}</g><circle cx="30" cy="26" r="5" fill="${light}"/>`,
  // A cat.
  ([, light, near, far], turn) =>
    `<path d="M-30 50H90V90H-30Z" fill="${near}" fill-opacity=".5"/>
     <path d="M19 52V28l2-9 6 5h6l6-5 2 9v24Z" fill="${far}" stroke="${far}" stroke-width="4" stroke-linejoin="round"/><path d="M43 52q12-2 8-${14 + turn * 6}" fill="none" stroke="${far}" stroke-width="4" stroke-linecap="round"/>
     <circle cx="25" cy="30" r="1.8" fill="${light}"/><circle cx="35" cy="30" r="1.8" fill="${light}"/>
     <path d="m28.5 34 1.5 1.5 1.5-1.5" fill="none" stroke="${light}" stroke-width="1"/>`,
]

/**
 * Takes the same arguments as a scene, so draw can call either. The hair comes last to cover the
 * top of the head, and turn only bends its edge.
 */
const face = ([, light, near, far]: Palette, turn: number) =>
  `<circle cx="30" cy="26" r="11" fill="${light}"/><path d="M8 62a22 20 0 0 1 44 0Z" fill="${near}"/>
   <path d="M18 27a12 13 0 0 1 24 0q-${6 + turn * 10}-3-14-7-4 5-10 7Z" fill="${far}"/>`

/** Returns numbers below 1, always the same for a name, whatever its size. */
function randomOf(name: string) {
  // The size is removed first, so "800x600-river" and "400x300-river" get the same colours and
  // scene. Math.imul keeps the product within 32 bits, where plain multiplication would lose low
  // digits.
  let state = [...name.replace(/^\d+x\d+-/, '')].reduce(
    (sum, char) => Math.imul(sum ^ char.charCodeAt(0), 16777619),
    7,
  )
  // Each call also advances the state. The unsigned shift leaves 24 bits, at most 16777215, so
  // dividing by 2 ** 24 stays below 1 and an index built from it stays within its array.
  return () => ((state = Math.imul(state ^ (state >>> 15), 2246822519) ^ 2654435769) >>> 8) / 2 ** 24
}

/**
 * Limits a side to 1 to 4000 pixels: "0" becomes 1 and "90000" becomes 4000.
 */
const sane = (side: string) => Math.min(Math.max(Number(side), 1), 4000)

/** "900x1200-river" has that size, and "avatar-…" shows a person. */
function draw(name: string, query: Record<string, string>) {
  const isPerson = name.startsWith('avatar-')
  const usual = isPerson ? 132 : 600
  // The match for "900x1200-river" maps to NaN, 900 and 1200; the skipped first element is the
  // whole match. Without a size in the name the array is empty and the usual side applies.
  const [, width = usual, height = usual] = (/^(\d+)x(\d+)/.exec(name) ?? []).map(sane)
  // The resize instruction is itself the first query key, as in "?imageView2/2/w/300". With no
  // query the pattern finds nothing and the full width remains.
  const [, wanted = width] = (/^imageView2\/2\/w\/(\d+)/.exec(Object.keys(query)[0]) ?? []).map(sane)
  // Pictures are only ever shrunk. A width of 300 wanted from 900x1200 gives a third, so 300x400.
  const scale = Math.min(1, wanted / width)
  const random = randomOf(name)
  // The order of the random calls is part of the result: one more call before these would change
  // the existing pictures.
  const colors = palettes[Math.floor(random() * palettes.length)]
  const scene = isPerson ? face : scenes[Math.floor(random() * scenes.length)]
  // The square is scaled to cover the image and cropped evenly. At 800x600 the full width of 60 is
  // visible, but only 45 of the height, from 7.5 to 52.5.
  return `<svg xmlns="http://www.w3.org/2000/svg" width="${Math.ceil(width * scale)}" height="${Math.ceil(height * scale)}" viewBox="0 0 60 60" preserveAspectRatio="xMidYMid slice">
    <path d="M-60-60H120V120H-60Z" fill="${colors[0]}"/>${scene(colors, Math.round(random() * 10) / 10)}</svg>`
}

/**
 * Keyed by the SVG text, which includes the size, so a smaller version gets its own entry.
 */
const drawn = new Map<string, Buffer>()

/** Like photos, bitmaps are decoded off the main thread; SVG pictures aren't. */
function bitmapOf(svg: string) {
  // Rendering runs only when the map has no entry. The drawings contain no text, so system fonts
  // needn't be loaded.
  const bitmap = drawn.get(svg) ?? new Resvg(svg, { font: { loadSystemFonts: false } }).render().asPng()
  drawn.set(svg, bitmap)
  return bitmap
}

export const pictureRoutes: Routes = {
  'GET /picture/*': ({ path, query }) => {
    // Cuts at the last slash before decoding, so an encoded slash stays part of the name.
    const name = decodeURIComponent(path.replace(/^.*\//, ''))
    return new Raw(bitmapOf(draw(name, query)), 'image/png', 200, { 'Cache-Control': 'max-age=3600' })
  },
}
