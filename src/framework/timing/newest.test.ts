import { expect, test } from 'vitest'
import { newest } from './newest'

test('an answer that comes after a newer question is dropped, and so is a failure', async () => {
  const ask = newest(async (time: number) => {
    await new Promise((resolve) => setTimeout(resolve, time))
    if (time === 20) throw new Error('too late')
    return time
  })
  expect(await Promise.all([ask(40), ask(20), ask(10)])).toEqual([undefined, undefined, 10])
  await expect(ask(20)).rejects.toThrow('too late')
})
