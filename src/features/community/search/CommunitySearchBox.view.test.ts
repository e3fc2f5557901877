import { expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { h } from 'vue'
import { openAppLink } from '@/framework/navigation/openAppLink'
import { showOnPage } from '@/framework/views/testViews'
import CommunitySearchBox from './CommunitySearchBox.vue'
import { searchCommunityKeyword } from './keywordSearch'

vi.mock('./keywordSearch', () => ({
  searchCommunityKeyword: vi.fn(async (_, keyword: string) => [
    { id: '1', keyword: `${keyword}毛球场`, type: 1, url: 'vorneluser://page/zoneDetail?zoneId=1' },
  ]),
}))
vi.mock('@/framework/navigation/openAppLink', () => ({ openAppLink: vi.fn() }))

const button = (name: string) => page.getByRole('button', { name, exact: true })

test('lists the results while the search box has the focus', async () => {
  showOnPage(() => h(CommunitySearchBox, { communityId: '7' }))
  const field = page.getByPlaceholder('请输入关键词')
  await userEvent.type(field, '羽{Enter}')
  await expect.element(field).not.toHaveFocus()
  await button('羽毛球场').click()
  expect(openAppLink).toHaveBeenCalledExactlyOnceWith('vorneluser://page/zoneDetail?zoneId=1')
  await expect.element(button('羽毛球场')).not.toBeInTheDocument()
  await expect.element(field).toHaveValue('羽')

  await field.click()
  await expect.element(button('羽毛球场')).toBeVisible()
  vi.mocked(searchCommunityKeyword).mockRejectedValueOnce(new Error('网络异常'))
  await field.fill('乒')
  await expect.element(button('羽毛球场')).not.toBeInTheDocument()
  await field.fill('乓')
  await expect.element(button('乓毛球场')).toBeVisible()
  await userEvent.clear(field)
  await expect.element(button('乓毛球场')).not.toBeInTheDocument()
  expect(vi.mocked(searchCommunityKeyword).mock.calls.map(([id, keyword]) => [id, keyword])).toEqual([
    ['7', '羽'],
    ['7', '乒'],
    ['7', '乓'],
  ])
})
