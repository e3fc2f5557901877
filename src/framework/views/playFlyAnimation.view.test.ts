import { expect, test } from 'vitest'
import { h } from 'vue'
import { playFlyAnimation } from './playFlyAnimation'
import { show } from './testViews'

const at = (left: number, top: number, size: number) =>
  ({
    position: 'fixed',
    left: `${left}px`,
    top: `${top}px`,
    width: `${size}px`,
    height: `${size}px`,
  }) as const

test('moves several copies at once to the target and then removes them', async () => {
  const place = show(() => [
    h('b', { class: 'coin', style: at(20, 300, 20) }, '1'),
    h('i', { class: 'seat', style: at(200, 40, 60) }),
  ])
  const [coin, seat] = ['.coin', '.seat'].map((name) => place.querySelector<HTMLElement>(name)!)
  const copies = () => [...document.querySelectorAll('.coin')].filter((view) => view !== coin)
  const flights = [playFlyAnimation(coin, seat), playFlyAnimation(coin, seat)]
  expect(copies()).toHaveLength(2)

  const [copy] = copies()
  const flight = () => copy.getAnimations().find(({ effect }) => effect?.getTiming().duration === 600)
  const rise = () => copy.getAnimations().find(({ effect }) => effect?.getTiming().duration === 500)
  await expect.poll(rise).toBeTruthy()
  rise()!.finish()
  expect(copy.getBoundingClientRect().bottom).toBeCloseTo(300)
  await expect.poll(flight).toBeTruthy()
  copy.getAnimations().forEach((animation) => {
    animation.pause()
    animation.currentTime = 599.99
  })
  const { left, top, width } = copy.getBoundingClientRect()
  expect([left, top, width].map(Math.round)).toEqual([200, 40, 60])

  copy.getAnimations().forEach((animation) => animation.play())
  await Promise.all(flights)
  expect(copies()).toEqual([])
})
