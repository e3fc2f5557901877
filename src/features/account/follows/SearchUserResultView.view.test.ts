import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { h, ref } from 'vue'
import { pages } from '@/framework/navigation/pageStack'
import { showOnPage } from '@/framework/views/testViews'
import { globalSettings } from '@/data/globalSettings'
import { KeyValueStore } from '@/data/keyValueStore'
import SearchUserResultView from './SearchUserResultView.vue'

test('searches again for a new keyword and opens the tapped user', async () => {
  await KeyValueStore.open()
  globalSettings.apiBaseUrl = '/api'
  const keyword = ref('阿禾')
  showOnPage(() => h(SearchUserResultView, { keyword: keyword.value, class: 'h-500' }))
  await expect.element(page.getByText('阿禾')).toBeVisible()

  keyword.value = '猫'
  const found = page.getByText('Momo和她的猫')
  await expect.element(found).toBeVisible()
  expect(page.getByText('阿禾').query()).toBeNull()
  await found.click()
  expect([pages.current?.path, pages.current?.input]).toEqual(['/postsUser', { uid: 'n5' }])
})
