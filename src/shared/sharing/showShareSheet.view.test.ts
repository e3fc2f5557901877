import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { showOnPage } from '@/framework/views/testViews'
import { toasts } from '@/framework/overlays/testToasts'
import type { SharedWebPage } from '@/platform/weChat'
import type { ShareContent } from './shareTargets'
import { showShareSheet } from './showShareSheet'

declare const phone: { weChat: { installed: boolean; shared: SharedWebPage[] } }

const link = 'https://chengchuanli.example/course/1'
const picture = 'https://chengchuanli.example/1.jpg'

test.each<[ShareContent, boolean, string[]]>([
  [{ link, picture }, true, ['微信', '朋友圈', '相册', '链接']],
  [{ link, picture }, false, ['相册', '链接']],
  [{ picture }, true, ['相册']],
  [{ link: '', picture: null }, true, []],
])('offers for %o, with WeChat installed: %s, the targets %o', async (content, installed, labels) => {
  phone.weChat.installed = installed
  showOnPage()
  const shared = showShareSheet(content)
  await expect.element(page.getByText('分享至')).toBeVisible()
  const offered = [...page.getByRole('dialog').element().querySelectorAll('button')]
  expect(offered.map((button) => button.textContent.trim())).toEqual([...labels, '取消'])
  await page.getByRole('button', { name: '取消' }).click()
  await shared
})

test('shares a page to WeChat with a plain description and a thumbnail', async () => {
  phone.weChat.installed = true
  showOnPage()
  const shared = showShareSheet({ link, title: '水彩入门', description: '<p>周日<br>上午</p>' })
  await page.getByRole('button', { name: '朋友圈' }).click()
  await shared
  expect(phone.weChat.shared).toEqual([
    {
      link,
      title: '水彩入门',
      description: '周日上午',
      scene: 'timeline',
      thumbnail: expect.stringMatching(/^\/9j\//),
    },
  ])
})

test('shows a message if WeChat was uninstalled meanwhile', async () => {
  phone.weChat.installed = true
  showOnPage()
  const shared = showShareSheet({ link })
  await expect.element(page.getByRole('button', { name: '微信' })).toBeVisible()
  phone.weChat.installed = false
  await page.getByRole('button', { name: '微信' }).click()
  await shared
  expect(toasts.at(-1)).toBe('未安装微信客户端，请安装后重试')
})
