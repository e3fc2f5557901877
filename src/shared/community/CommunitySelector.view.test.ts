import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { defineComponent, h, watch } from 'vue'
import { KeyValueStore } from '@/data/keyValueStore'
import { readCurrentCommunityId, storeCurrentCommunityId } from '@/data/storedKeys'
import { useController } from '@/framework/controllers/useController'
import { showOnPage } from '@/framework/views/testViews'
import { CommunityPickerController } from './CommunityPickerController'
import CommunitySelector from './CommunitySelector.vue'
import { currentCommunity } from './currentCommunity'

vi.mock('./communities', () => ({
  fetchCommunities: async () => [
    { id: '1', name: '澄川里社区' },
    { id: '2', name: '东城花园' },
  ],
}))

const button = (name: string) => page.getByRole('button', { name, exact: true })

test('follows changes of the current community and ignores another user’s', async () => {
  await KeyValueStore.open()
  await storeCurrentCommunityId('of another user')
  const told: unknown[] = []
  showOnPage(
    defineComponent(() => {
      const picker = useController(CommunityPickerController)
      watch(
        () => picker.selected,
        (community) => told.push(community?.name),
      )
      return () => h(CommunitySelector, { picker })
    }),
  )
  await button('请选择你的社区').click()
  await page.getByText('东城花园').click()
  await button('确认').click()
  await expect.element(button('东城花园')).toBeVisible()
  expect(readCurrentCommunityId()).toBe('2')

  await currentCommunity.choose('1')
  await expect.element(button('澄川里社区')).toBeVisible()
  expect(told).toEqual(['东城花园', '澄川里社区'])
})
