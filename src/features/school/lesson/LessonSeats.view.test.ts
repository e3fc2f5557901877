import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { h, nextTick, ref } from 'vue'
import { KeyValueStore } from '@/data/keyValueStore'
import { show } from '@/framework/views/testViews'
import { LessonSignLists, SignRecord } from './lessonRecords'
import LessonSeat from './LessonSeat.vue'
import LessonSeats from './LessonSeats.vue'

/** "甲" is present, "-甲" is absent. */
const listsOf = (...people: string[]) =>
  LessonSignLists.make({
    users: people.map((person) => {
      const name = person.replace('-', '')
      return SignRecord.make({ createUserId: name, createUserName: name, state: person === name ? 0 : 1 })
    }),
  })

test('animates only new arrivals, whatever their position in the list', async () => {
  await KeyValueStore.open()
  const lists = ref(listsOf('甲', '-乙', '-丙', '甲'))
  const place = show(() => h(LessonSeats, { lists: lists.value, isInProgress: true }))
  const seats = () => [...place.querySelectorAll('li')].map((seat) => seat.ariaLabel)
  const bursts = () => [...place.querySelectorAll('.burst')].map((burst) => burst.closest('li')!.ariaLabel)
  await expect.element(page.getByRole('listitem').first()).toBeVisible()
  expect([seats(), bursts()]).toEqual([['甲，已到', '乙，未到', '丙，未到', '甲，已到'], []])

  lists.value = listsOf('丙', '甲', '甲', '-乙', '丁')
  await expect.poll(bursts).toEqual(['丙，已到'])
  lists.value = listsOf('-丙', '甲', '甲', '乙', '丁')
  await expect.poll(bursts).toEqual(['乙，已到'])
})

test('shows points on a seat, and ignores them after the seat was removed', async () => {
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
