/*
 * Draws an SVG landscape for whatever name ends the path, coloured by a hue computed from that
 * name.
 */
import { Raw, type Routes } from './routes.ts'

/** A plain picture in a colour of its own for any name. */
export const pictureRoutes: Routes = {
  'GET /picture/*': ({ path }) => {
    const name = decodeURIComponent(path.replace(/^.*\//, ''))
    // The remainder keeps the hue within 0 to 359: "ab" gives (97 * 31 + 98) % 360 = 225.
    const hue = [...name].reduce((sum, char) => (sum * 31 + char.charCodeAt(0)) % 360, 0)
    return new Raw(
      `<svg xmlns="http://www.w3.org/2000/svg" width="600" height="600" viewBox="0 0 60 60">
        <rect width="60" height="60" fill="hsl(${hue} 55% 72%)"/>
        <circle cx="42" cy="18" r="7" fill="hsl(${hue} 70% 88%)"/>
        <path d="M0 50 18 28 32 44 44 34 60 52V60H0Z" fill="hsl(${hue} 45% 55%)"/>
      </svg>`,
      'image/svg+xml',
    )
  },
}
