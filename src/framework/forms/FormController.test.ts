import { expect, test, vi } from 'vitest'
import { attachToPage, useTestPages } from '../controllers/testPages'
import { pages } from '../navigation/pageStack'
import { FormController, unsavedQuestion } from './FormController'

useTestPages('/form')

class NoteController extends FormController {
  readonly entries = { text: '' }
  protected override readonly exitQuestion = unsavedQuestion

  protected override async fill() {
    this.entries.text = 'stored'
  }

  save(send: () => Promise<unknown>) {
    return this.submit(send)
  }
}

const openForm = () => attachToPage(new NoteController(), {}, '/form')

test('asks before leaving only if entries have changed', async () => {
  const untouched = openForm()
  await untouched.loadAndMarkCompleted()
  await untouched.page.leave()
  expect(untouched.page.isOpen).toBe(false)

  const changed = openForm()
  await changed.loadAndMarkCompleted()
  changed.entries.text = 'new'
  for (const leaves of [false, true]) {
    const leaving = changed.page.leave()
    expect(pages.routes.at(-1)!.view.props).toMatchObject({ title: '温馨提示' })
    pages.routes.at(-1)!.close(leaves)
    await leaving
    expect(changed.page.isOpen).toBe(!leaves)
  }
})

test('submits neither before the form is filled, nor twice at once, nor after leaving', async () => {
  const form = openForm()
  let respond = () => {}
  const send = vi.fn(() => new Promise<void>((resolve) => (respond = resolve)))
  await form.save(send)
  expect(send).not.toHaveBeenCalled()

  await form.loadAndMarkCompleted()
  const sending = form.save(send)
  await form.save(send)
  await form.page.leave()
  expect([send.mock.calls.length, form.page.isOpen]).toEqual([1, true])
  respond()
  await sending

  await form.page.leave()
  await form.save(send)
  expect([send.mock.calls.length, form.page.isOpen]).toEqual([1, false])
})

test.each([true, false])(
  'submits after the question whether to leave only if the user stays (leaves: %s)',
  async (leaves) => {
    const form = openForm()
    await form.loadAndMarkCompleted()
    form.entries.text = 'new'
    const leaving = form.page.leave()
    const send = vi.fn(async () => {})
    const sending = form.save(send)
    pages.routes.at(-1)!.close(leaves)
    await Promise.all([leaving, sending])
    expect(send).toHaveBeenCalledTimes(leaves ? 0 : 1)
  },
)
