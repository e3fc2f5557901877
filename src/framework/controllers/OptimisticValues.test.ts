import { expect, test } from 'vitest'
import { OptimisticValues } from './OptimisticValues'

function make() {
  const sent: [string, number][] = []
  const responses: { accept(): void; refuse(): void }[] = []
  const values = new OptimisticValues<number>((id, value) => {
    sent.push([id, value])
    return new Promise<void>((accept, reject) =>
      responses.push({ accept, refuse: () => reject(new Error('refused')) }),
    )
  })
  return { values, sent, responses }
}
const settled = () => new Promise((resolve) => setTimeout(resolve))

test('shows quick taps at once and sends only the newest after the request in progress', async () => {
  const { values, sent, responses } = make()
  const taps = [1, 2, 3].map((count) => values.set('dish', count))
  void values.set('soup', 1)
  expect([values.get('dish', 0), sent]).toEqual([
    3,
    [
      ['dish', 1],
      ['soup', 1],
    ],
  ])
  responses[0].accept()
  await settled()
  expect(sent.at(-1)).toEqual(['dish', 3])
  responses[2].accept()
  await Promise.all(taps)
  expect([values.get('dish', 0), sent.length]).toEqual([3, 3])
})

test('returns to the last accepted value after a refusal', async () => {
  const { values, responses } = make()
  const first = values.set('dish', 1)
  responses[0].refuse()
  await expect(first).rejects.toThrow('refused')
  expect(values.get('dish', 7)).toBe(7)

  const second = values.set('dish', 2)
  responses[1].accept()
  await second
  const third = values.set('dish', 3)
  responses[2].refuse()
  await expect(third).rejects.toThrow()
  expect(values.get('dish', 7)).toBe(2)
})

test('sends a newer value after a refusal', async () => {
  const { values, sent, responses } = make()
  const change = values.set('dish', 1)
  void values.set('dish', 2)
  responses[0].refuse()
  await settled()
  responses[1].accept()
  await change
  expect([values.get('dish', 0), sent.length]).toEqual([2, 2])
})

test('sends and restores nothing after `forget`', async () => {
  const { values, sent, responses } = make()
  const change = values.set('dish', 1)
  void values.set('dish', 2)
  values.forget()
  responses[0].refuse()
  await change
  expect([values.get('dish', 0), sent.length]).toEqual([0, 1])
})
