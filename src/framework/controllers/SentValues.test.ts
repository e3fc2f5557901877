import { expect, test } from 'vitest'
import { SentValues } from './SentValues'

/** Sends nothing by itself: the test answers each request. */
function make() {
  const sent: [string, number][] = []
  const answers: { accept(): void; refuse(): void }[] = []
  const values = new SentValues<number>((id, value) => {
    sent.push([id, value])
    return new Promise<void>((accept, reject) =>
      answers.push({ accept, refuse: () => reject(new Error('refused')) }),
    )
  })
  return { values, sent, answers }
}
const settled = () => new Promise((resolve) => setTimeout(resolve))

test('quick taps show at once, and only the newest follows the one under way', async () => {
  const { values, sent, answers } = make()
  const taps = [1, 2, 3].map((count) => values.set('dish', count))
  void values.set('soup', 1)
  expect([values.get('dish', 0), sent]).toEqual([
    3,
    [
      ['dish', 1],
      ['soup', 1],
    ],
  ])
  answers[0].accept()
  await settled()
  expect(sent.at(-1)).toEqual(['dish', 3])
  answers[2].accept()
  await Promise.all(taps)
  expect([values.get('dish', 0), sent.length]).toEqual([3, 3])
})

test('what is refused goes back to what the server last accepted', async () => {
  const { values, answers } = make()
  const first = values.set('dish', 1)
  answers[0].refuse()
  await expect(first).rejects.toThrow('refused')
  expect(values.get('dish', 7)).toBe(7)

  const second = values.set('dish', 2)
  answers[1].accept()
  await second
  const third = values.set('dish', 3)
  answers[2].refuse()
  await expect(third).rejects.toThrow()
  expect(values.get('dish', 7)).toBe(2)
})

test('a newer change than the refused one still goes out', async () => {
  const { values, sent, answers } = make()
  const change = values.set('dish', 1)
  void values.set('dish', 2)
  answers[0].refuse()
  await settled()
  answers[1].accept()
  await change
  expect([values.get('dish', 0), sent.length]).toEqual([2, 2])
})

test('after a sign-out nothing of the former user goes out or comes back', async () => {
  const { values, sent, answers } = make()
  const change = values.set('dish', 1)
  void values.set('dish', 2)
  values.forget()
  answers[0].refuse()
  await change
  expect([values.get('dish', 0), sent.length]).toEqual([0, 1])
})
