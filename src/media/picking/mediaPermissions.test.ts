import { expect, test, vi } from 'vitest'
import { showConfirmDialog } from '@/framework/overlays/showConfirmDialog'
import { device } from '@/platform/device'
import { permissions, type PermissionStatus } from '@/platform/permissions'
import { ensureCameraPermission, photoPermissionKind } from './mediaPermissions'

vi.mock('@/framework/overlays/showConfirmDialog', () => ({ showConfirmDialog: vi.fn() }))

test.each<[string, PermissionStatus, boolean, PermissionStatus, boolean, string]>([
  ['already granted', 'granted', false, 'denied', true, ''],
  ['limited to selected pictures', 'limited', false, 'denied', true, ''],
  ['granted on request', 'denied', true, 'granted', true, 'explained asked'],
  ['refused on request', 'denied', true, 'permanentlyDenied', false, 'explained asked settings'],
  ['declined after the explanation', 'denied', false, 'granted', false, 'explained'],
])('handles a permission that is %s', async (_what, before, wants, after, allowed, expected) => {
  const steps: string[] = []
  const step = <T>(name: string, result: T) => vi.fn(async () => (steps.push(name), result))
  vi.spyOn(permissions, 'status').mockResolvedValue(before)
  vi.spyOn(permissions, 'request').mockImplementation(step('asked', after))
  vi.spyOn(permissions, 'openAppSettings').mockImplementation(step('settings', undefined))
  vi.mocked(showConfirmDialog).mockImplementation(step('explained', wants))
  expect(await ensureCameraPermission('扫描二维码')).toBe(allowed)
  expect(steps.join(' ')).toBe(expected)
  if (expected)
    expect(showConfirmDialog).toHaveBeenCalledWith('我们需要您的同意才能使用相机，以便用于扫描二维码')
})

test.each([
  [32, 'storage'],
  [33, 'photos'],
])('on API level %i, requests the permission "%s"', async (apiLevel, kind) => {
  vi.spyOn(device, 'deviceInfo').mockResolvedValue({ apiLevel })
  expect(await photoPermissionKind()).toBe(kind)
})
