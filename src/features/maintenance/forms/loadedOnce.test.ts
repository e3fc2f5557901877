import { expect, test } from 'vitest'
import { withRequestDefaults } from '@/net/requestDefaults'
import { useBackend } from '@/net/testBackend'
import { fetchTeams, TeamType } from '../assignment/teams'
import { loadedOnce } from './loadedOnce'

useBackend()

test('loads the options although the page that began to load them has reloaded', async () => {
  const load = loadedOnce(() => fetchTeams(TeamType.repair))
  const page = new AbortController()
  withRequestDefaults({ signal: page.signal }, load).catch(() => {})
  page.abort()
  expect(await load()).not.toEqual([])
})
