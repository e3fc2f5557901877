import { beforeEach, expect, test } from 'vitest'
import { KeyValueStore } from '@/data/keyValueStore'
import { attachToPage } from '@/framework/controllers/testPages'
import { signInAs, useBackend } from '@/net/testBackend'
import { userSession } from '@/session/session'
import { PostSearchController } from './PostSearchController'
import { savePostSearchHistory } from './searchRequests'

const around = useBackend()
const path = '/v2/feed/status/searchTree'
const open = () => attachToPage(new PostSearchController())

beforeEach(() => savePostSearchHistory([]))

test('keeps each keyword once in the history, the newest first', () => {
  const search = open()
  for (const keyword of ['樱花', '羽毛球', ' ', '樱花']) search.submit(keyword)
  expect(open().history).toEqual(['羽毛球', '樱花'])
  search.clearHistory()
  expect(open().history).toEqual([])
  void KeyValueStore.setJson('post_search', { 0: '樱花' })
  expect(open().history).toEqual([])
})

test('keeps a separate history for each user', () => {
  const search = open()
  search.submit('樱花')
  userSession.logoutSession()
  expect([search.history, open().history]).toEqual([[], []])
  search.submit('羽毛球')
  signInAs('13800000000')
  expect(open().history).toEqual(['樱花'])
})

test('shows only the suggestions for the current text', async () => {
  const search = open()
  await around.backend.answer({ path, delay: 200, body: { code: 200, data: ['太早'] } })
  void search.suggest('猫')
  await expect.poll(async () => (await around.backend.requests(path)).length).toBe(1)
  await search.suggest('猫咪')
  expect(search.suggestions).toEqual(['猫咪第一次见到雪'])
  await around.backend.idle()
  expect(search.suggestions).toEqual(['猫咪第一次见到雪'])

  await around.backend.answer({ path, status: 500 })
  await search.suggest('猫咪第')
  expect(search.suggestions).toEqual(['猫咪第一次见到雪'])
})

test('returns to the history before it closes the page', () => {
  const search = open()
  search.submit('樱花')
  expect([search.goBack(), search.text, search.hasSearched]).toEqual([false, '樱花', false])
  expect(search.goBack()).toBe(true)
})
