import { wait } from '@/framework/timing/wait'
import { playFlyAnimation } from '@/framework/views/playFlyAnimation'

interface Seat {
  photo: HTMLElement | null
  showPoints(text: string): void
}

/** Flies coins to the seat of whoever has earned points, then tells how many those are. */
export async function payPoints(points: number, coin: HTMLElement, { photo, showPoints }: Seat) {
  if (!photo) return
  for (let flight = 0; flight < 4; flight++) {
    void playFlyAnimation(coin, photo)
    await wait(150)
  }
  // By the clock: no flight ends in a hidden window.
  await wait(1025)
  showPoints(points >= 1 ? `+${points}` : '')
}
