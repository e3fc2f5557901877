import { expect, test } from 'vitest'
import { useSampleWorld } from '../testWorld.ts'

const as = useSampleWorld()

test('makes a new resident a volunteer with the first résumé', async () => {
  const ask = as('13811112222')
  expect(await ask('/v1/volunteer/isVolunteer')).toBe(false)
  await ask('/v1/volunteer/save', { name: '小林' })
  expect(await ask('/v1/volunteer/isVolunteer')).toBe(true)
})
