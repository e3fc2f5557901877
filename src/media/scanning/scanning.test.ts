import { beforeEach, expect, test } from 'vitest'
import { useTestPages } from '@/framework/controllers/testPages'
import { pages } from '@/framework/navigation/pageStack'
import { toasts } from '@/framework/overlays/testToasts'
import { useBackend } from '@/net/testBackend'
import { scanFromHome } from './scanning'

declare const phone: { permissions: { camera: string } }

const around = useBackend()
useTestPages('/scanCode', '/myCouponList')
beforeEach(() => void (phone.permissions.camera = 'granted'))

async function scan(code?: string) {
  const scanning = scanFromHome()
  await expect.poll(() => pages.current!.path).toBe('/scanCode')
  pages.current!.close(code)
  await scanning
}

test('opens the page of a scanned code and shows a toast for an unknown one', async () => {
  await scan('vorneluser://page/myCouponList')
  expect(pages.current!.path).toBe('/myCouponList')
  await scan('4006381333931')
  expect(toasts.at(-1)).toBe('无法识别二维码!')
  expect(pages.current!.path).toBe('/myCouponList')
})

test('sends no request if nothing was scanned', async () => {
  await scan()
  expect(await around.backend.requests('/qr/route')).toEqual([])
})
