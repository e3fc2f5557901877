import { expect, test } from 'vitest'
import { newest } from './newest'

test('drops results and errors of calls that a newer one has replaced', async () => {
  const request = newest(async (time: number) => {
    await new Promise((resolve) => setTimeout(resolve, time))
    if (time === 20) throw new Error('too late')
    return time
  })
  expect(await Promise.all([request(40), request(20), request(10)])).toEqual([undefined, undefined, 10])
  await expect(request(20)).rejects.toThrow('too late')
})
