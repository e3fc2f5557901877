import { wait } from '@/framework/timing/wait'
import { playFlyAnimation } from '@/framework/views/playFlyAnimation'

interface Seat {
  photo: HTMLElement | null
  showPoints(text: string): void
}

export async function animateReward(points: number, coin: HTMLElement, { photo, showPoints }: Seat) {
  if (!photo) return
  for (let flight = 0; flight < 4; flight++) {
    void playFlyAnimation(coin, photo)
    await wait(150)
  }
  // Not the end of the animation, which never comes in a hidden window.
  await wait(1025)
  showPoints(points >= 1 ? `+${points}` : '')
}
