import { expect, test, vi } from 'vitest'
import { printLog } from './log'

test('splits a long line into pieces between two rulers', async () => {
  const lines: string[] = []
  vi.spyOn(console, 'log').mockImplementation((line) => lines.push(line))
  printLog('app', ' e ', 'a'.repeat(128))
  printLog('app', ' e ', 'b'.repeat(129))
  await expect.poll(() => lines).toHaveLength(5)
  expect(lines[0]).toBe(`app e  ${'a'.repeat(128)}`)
  expect(lines[1]).toMatch(/^app e {2}— .* — st — /)
  expect(lines.slice(2, 4)).toEqual([`app e | ${'b'.repeat(128)}`, 'app e | b'])
  expect(lines[4]).toContain(' ed ')
})
