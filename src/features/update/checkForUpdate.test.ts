/*
 * Checks how often a new version is offered when the check runs twice in a row.
 */
import { expect, test, vi } from 'vitest'
import { KeyValueStore } from '@/data/keyValueStore'
import { pages } from '@/framework/navigation/pageStack'
import { useBackend } from '@/net/testBackend'
import { checkForUpdate } from './checkForUpdate'

const around = useBackend()

test.each([
  ['once', { version: '2.0.0' }, 1],
  ['each time without a version number', {}, 2],
  ['each time if it is mandatory', { version: '2.0.0', isMandatory: true }, 2],
  ['never without an update', { version: '2.0.0', update: false }, 0],
])('offers a new version %s', async (_, version, times) => {
  // Replaces the dialog with a stub, so that only the calls are counted.
  const show = vi.spyOn(pages, 'show').mockReturnValue({} as never)
  // Forgets the version that an earlier case stored; otherwise 2.0.0 would already be known at the
  // first check.
  void KeyValueStore.remove('versionUpdate')
  const body = { code: 200, data: { update: true, ...version } }
  await around.backend.answer({ path: '/v1/version/compare', body, times: 2 })
  await checkForUpdate()
  await checkForUpdate()
  expect(show).toHaveBeenCalledTimes(times)
  show.mockRestore()
})
