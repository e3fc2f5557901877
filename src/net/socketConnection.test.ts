import { beforeEach, expect, test, vi } from 'vitest'
import { globalSettings } from '@/data/globalSettings'
import { SocketClient } from './socketClient'
import { useBackend } from './testBackend'

const around = useBackend()
beforeEach(() => void (globalSettings.socketUrl = `${around.backend.url}/socket`))

const pageOf = (secretKey: string) => ({
  secretKey,
  onOpen: vi.fn(() => void SocketClient.instance.send('{"module":"FOOD_IN_SHOP"}')),
  onMessage: vi.fn(),
})

test('sends its user and key, and receives only messages for them', async () => {
  globalSettings.linkSecretKey = 'later'
  const page = pageOf('lesson7')
  const connection = SocketClient.instance.connectWith(page)
  await expect.poll(() => around.backend.requests('/socket')).toHaveLength(2)
  expect(await around.backend.requests('/socket')).toMatchObject([
    {
      method: 'CONNECT',
      headers: { uToken: 'token-13800000000-0', secretKey: 'lesson7', platform: 'android' },
    },
    { method: 'MESSAGE', body: { module: 'FOOD_IN_SHOP' } },
  ])

  const message = (id: string) => ({ module: 'COURSE', target: 'courseLessonSing', data: { id } })
  await around.backend.push(message('1'), { secretKey: 'lesson8' })
  await around.backend.push(message('2'), { userId: '13900000000' })
  await around.backend.push(message('3'), { secretKey: 'lesson7', userId: '13800000000' })
  await expect.poll(() => page.onMessage.mock.calls).toEqual([[message('3')]])
  connection.close()
})

test('reconnects after a loss', async () => {
  const page = pageOf('table3')
  const connection = SocketClient.instance.connectWith(page)
  await expect.poll(() => page.onOpen).toHaveBeenCalledTimes(1)
  await around.backend.cut({ secretKey: 'table3' })
  await expect.poll(() => page.onOpen).toHaveBeenCalledTimes(2)
  connection.close()
})
