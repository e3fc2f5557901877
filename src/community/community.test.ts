/*
 * Checks that the picker follows the stored community id, and that a search keyword reaches the
 * simulated backend unchanged.
 */
import { expect, test } from 'vitest'
import { readCurrentCommunityId, storeCurrentCommunityId } from '@/data/storedKeys'
import { useBackend } from '@/net/testBackend'
import { CommunityPickerController } from './picker/CommunityPickerController'
import { searchCommunityKeyword } from './search/keywordSearch'

const around = useBackend()

test('the current community is the stored one, until another is chosen', async () => {
  const told: (string | undefined)[] = []
  const picker = new CommunityPickerController()
  picker.onSelected = (community) => told.push(community?.id ?? undefined)

  await storeCurrentCommunityId('2')
  await picker.loadAndMarkCompleted()
  // An index, not an id: the third community, whose id is '3'.
  await picker.select(2)
  expect(readCurrentCommunityId()).toBe('3')

  // No community has this id, so nothing is selected and the listener hears null, which `told`
  // records as undefined.
  await storeCurrentCommunityId('of another user')
  await picker.loadAndMarkCompleted()
  expect(told).toEqual(['2', '3', undefined])
  expect(picker.selected).toBeNull()
})

test('a keyword arrives as it was typed, and an answer without a list has no hits', async () => {
  const path = '/v1/community/queryKeywordSearch'
  await around.backend.answer({ path, body: { code: 200, data: null } })
  // Put into a URL unescaped, `&` would end the keyword and `#` the whole query.
  expect(await searchCommunityKeyword('1', 'a&b #1 羽毛')).toEqual([])
  const [request] = await around.backend.requests(path)
  expect(request.query).toEqual({ keyword: 'a&b #1 羽毛', communityId: '1' })
})
