import { expect, test, vi } from 'vitest'
import { globalSettings } from '@/data/globalSettings'
import { SocketClient } from './socketClient'
import { useBackend } from './testBackend'

const around = useBackend()

test('a connection carries who asks, and messages go both ways', async () => {
  globalSettings.socketUrl = `${around.backend.url}/socket`
  const feature = {
    onOpen: () => SocketClient.instance.send('{"module":"FOOD_IN_SHOP"}'),
    onMessage: vi.fn(),
    onError: vi.fn(),
  }
  const connection = SocketClient.instance.connectWith(feature)
  await vi.waitFor(async () => expect(await around.backend.requests('/socket')).toHaveLength(2))
  expect(await around.backend.requests('/socket')).toMatchObject([
    { method: 'CONNECT', headers: { uToken: 'token-13800000000-0', platform: 'android' } },
    { method: 'MESSAGE', body: { module: 'FOOD_IN_SHOP' } },
  ])

  const message = { module: 'COURSE', target: 'courseLessonSing', data: { id: '1' } }
  await around.backend.push(message)
  await vi.waitFor(() => expect(feature.onMessage).toHaveBeenCalledWith(message))
  connection.close()
})
