import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { h, ref } from 'vue'
import { pages } from '@/framework/navigation/pageStack'
import { showOnPage } from '@/framework/views/testViews'
import { globalSettings } from '@/data/globalSettings'
import { KeyValueStore } from '@/data/keyValueStore'
import SchoolSearchResultList from './SchoolSearchResultList.vue'

test('applies a search to all open categories and opens the tapped course', async () => {
  await KeyValueStore.open()
  globalSettings.apiBaseUrl = '/api'
  const search = ref({ keyword: '' })
  const categories = ref(['', '1', '2'])
  showOnPage(() =>
    categories.value.map((categoryId) =>
      h(SchoolSearchResultList, { categoryId, search: search.value, key: categoryId }),
    ),
  )
  const painting = page.getByRole('button', { name: '水彩入门' })
  const taiChi = page.getByRole('button', { name: '太极二十四式' })
  await expect.poll(() => [painting.length, taiChi.length]).toEqual([2, 2])
  await expect
    .element(taiChi.first())
    .toHaveTextContent(/^已有216人咨询 太极二十四式共8课时每周. 07:00-08:00报名已满$/)

  categories.value = ['', '2']
  await expect.poll(() => painting.length).toBe(1)
  search.value = { keyword: '太极' }
  await expect.poll(() => [painting.length, taiChi.length]).toEqual([0, 2])

  await taiChi.first().click()
  expect([pages.current?.path, pages.current?.input]).toEqual(['/schoolDetail', { id: '2' }])
})
