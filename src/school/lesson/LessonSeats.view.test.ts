import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { h, ref } from 'vue'
import { KeyValueStore } from '@/data/keyValueStore'
import { show } from '@/framework/views/viewBench'
import { LessonSignLists, SignRecord } from './lessonRecords'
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
