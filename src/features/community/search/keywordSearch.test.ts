import { expect, test } from 'vitest'
import { useBackend } from '@/net/testBackend'
import { searchCommunityKeyword } from './keywordSearch'

const around = useBackend()

test('sends the keyword unchanged, and reads a response without a list as empty', async () => {
  const path = '/v1/community/queryKeywordSearch'
  await around.backend.answer({ path, body: { code: 200, data: null } })
  expect(await searchCommunityKeyword('1', 'a&b #1 羽毛')).toEqual([])
  const [request] = await around.backend.requests(path)
  expect(request.query).toEqual({ keyword: 'a&b #1 羽毛', communityId: '1' })
})
