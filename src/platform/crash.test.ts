import { expect, test } from 'vitest'
import { privateLine, withoutSecrets } from './crash'

test('a crash report holds neither tokens nor people’s data', () => {
  expect(withoutSecrets({ message: `${privateLine}{"phone":"13800000000"}` })).toBeNull()
  expect(withoutSecrets({ data: { url: '/check?token=secret', status_code: 200 } })).toEqual({
    data: { url: '/check', status_code: 200 },
  })
})
