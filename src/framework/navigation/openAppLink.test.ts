import { beforeEach, expect, test } from 'vitest'
import { globalSettings } from '@/data/globalSettings'
import { toasts } from '../overlays/testToasts'
import { useTestPages } from '../controllers/testPages'
import { openAppLink } from './openAppLink'
import { pages } from './pageStack'

declare const phone: {
  weChat: { installed: boolean; launched: string[] }
  links: { opened: string[] }
}

useTestPages('/customWebView', '/detail')
beforeEach(() => {
  phone.weChat.installed = true
  phone.weChat.launched = []
  phone.links.opened = []
})

test('opens a page with the link’s query, and sends the link’s key with requests until the next link', async () => {
  expect(await openAppLink('vorneluser://page/detail?id=1&secretKey=k')).toBe(true)
  expect(pages.current!.path).toBe('/detail')
  expect(pages.current!.view.arguments).toEqual({ id: '1', secretKey: 'k' })
  expect(globalSettings.linkSecretKey).toBe('k')
  await openAppLink('vorneluser://page/detail?id=2')
  expect(globalSettings.linkSecretKey).toBeNull()
})

test('opens the same web link twice and resolves once its page closes', async () => {
  void openAppLink('https://example.com/a')
  const closed = openAppLink('https://example.com/a')
  expect(pages.routes.map(({ path }) => path)).toEqual(['/', '/customWebView', '/customWebView'])
  expect(pages.current!.text('url')).toBe('https://example.com/a')
  pages.current!.close()
  expect(await closed).toBeUndefined()
})

test('opens a page of the mini program if WeChat is installed', async () => {
  expect(await openAppLink('vorneluser://MiniProgram/pages/index?id=1')).toBe(true)
  expect(phone.weChat.launched).toEqual(['/pages/index?id=1'])
  phone.weChat.installed = false
  expect(await openAppLink('vorneluser://miniprogram/pages/index')).toBe(false)
  expect(toasts.at(-1)).toBe('未安装微信客户端，请安装后重试')
})

test('passes only safe schemes to the system', async () => {
  expect(await openAppLink('tel:10086')).toBe(true)
  for (const link of ['javascript:alert(1)', 'intent://x#Intent;end', 'file:///etc/hosts', 'content://x']) {
    expect(await openAppLink(link)).toBe(false)
  }
  expect(phone.links.opened).toEqual(['tel:10086'])
})

test.each([
  null,
  '',
  'no link',
  'vorneluser://page/nowhere',
  'vorneluser://PAGE/detail',
  'vorneluser://x/detail',
])('ignores the link %j', async (link) => {
  await openAppLink(link)
  expect(pages.routes).toHaveLength(1)
})

test('ignores inputs and pages that are closed to links', async () => {
  const page = async () => ({ default: {} })
  pages.install(
    [
      { path: '/', page },
      { path: '/chargeView', page, fromApp: ['cardNo'] },
      { path: '/splash', page, fromApp: 'everything' },
    ],
    () => null,
  )
  await openAppLink('vorneluser://page/chargeView/?cardNo=1&from=x&%63ardNo=2')
  expect(pages.current!.input).toEqual({ from: 'x' })
  await openAppLink('vorneluser://page/splash')
  expect(pages.current!.path).toBe('/chargeView')
})
