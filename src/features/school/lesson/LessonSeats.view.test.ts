import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { h, nextTick, ref } from 'vue'
import { KeyValueStore } from '@/data/keyValueStore'
import { show } from '@/framework/views/testViews'
import { LessonSignLists, SignRecord } from './lessonRecords'
import LessonSeat from './LessonSeat.vue'
import LessonSeats from './LessonSeats.vue'

/** "甲" is there, "-甲" isn't. */
const listsOf = (...people: string[]) =>
  LessonSignLists.make({
    users: people.map((person) => {
      const name = person.replace('-', '')
      return SignRecord.make({ createUserId: name, createUserName: name, state: person === name ? 0 : 1 })
    }),
  })

test('only whoever has just come does so with a burst, wherever the next list has them', async () => {
  await KeyValueStore.open()
  const lists = ref(listsOf('甲', '-乙', '-丙', '甲'))
  const place = show(() => h(LessonSeats, { lists: lists.value, runs: true }))
  const seats = () => [...place.querySelectorAll('li')].map((seat) => seat.ariaLabel)
  const bursts = () => [...place.querySelectorAll('.burst')].map((burst) => burst.closest('li')!.ariaLabel)
  await expect.element(page.getByRole('listitem').first()).toBeVisible()
  expect([seats(), bursts()]).toEqual([['甲，已到', '乙，未到', '丙，未到', '甲，已到'], []])

  lists.value = listsOf('丙', '甲', '甲', '-乙', '丁')
  await expect.poll(bursts).toEqual(['丙，已到'])
  lists.value = listsOf('-丙', '甲', '甲', '乙', '丁')
  await expect.poll(bursts).toEqual(['乙，已到'])
})

test('points show on a seat for a while, and nowhere once it has gone', async () => {
  const isOpen = ref(true)
  let seat: InstanceType<typeof LessonSeat> | undefined
  const keep = (shown: unknown) => void (seat = (shown as typeof seat) ?? seat)
  const place = show(() => (isOpen.value ? h(LessonSeat, { person: SignRecord.make(), ref: keep }) : []))
  await expect.poll(() => seat).toBeDefined()
  seat!.showPoints('+10')
  expect(place.textContent).toContain('+10')
  isOpen.value = false
  await nextTick()
  seat!.showPoints('+20')
  expect(place.textContent).toBe('')
})
