/*
 * Checks the résumé editor against a simulated backend: which fields it requires, what it sends,
 * and how it deals with failed loads, lost responses and a résumé saved elsewhere. `openEditor`
 * opens the page with given arguments, and `sent` returns the bodies received on a path. Tests
 * that need an existing résumé first store `written` on the server.
 */
import { expect, test, vi } from 'vitest'
import { answerQuestion, openController, useTestPages } from '@/framework/controllers/testPages'
import { pages } from '@/framework/navigation/pageStack'
import { toasts } from '@/framework/overlays/testToasts'
import { useBackend } from '@/net/testBackend'
import { fetchVolunteerInfo, saveVolunteerInfo, VolunteerInfo } from './resumes'
import { VolunteerResumeEditController } from './VolunteerResumeEditController'

// An empty module stands in for the date picker, which these tests don't open.
vi.mock('@/framework/overlays/pickDate', () => ({}))

const around = useBackend()
useTestPages('/volunteerResumeEdit')
const [info, save, update] = ['info', 'save', 'update'].map((name) => `/v1/volunteer/${name}`)
const sent = async (path: string) => (await around.backend.requests(path)).map(({ body }) => body)

const openEditor = async (input: object = {}) =>
  (await openController(VolunteerResumeEditController, '/volunteerResumeEdit', { arguments: input }))
    .controller

/**
 * Fills `experience` and `annex` as well, to show that an update sends back fields the tests leave
 * unchanged.
 */
const written = VolunteerInfo.make({
  name: '许知夏',
  intro: '住在五栋，周末都有空。',
  experience: 'kept',
  annex: 'https://example.com/a.pdf',
  expList: ['河岸清洁', '社区图书角'],
})

test('requires a name and an experience for a first résumé, and leaves out empty experiences', async () => {
  const edit = await openEditor()
  const problems: unknown[] = []
  // The comma expression waits for the attempt and then yields its latest toast, so `problems`
  // gets one message per attempt.
  const trySaving = async () => problems.push((await edit.save(), toasts.at(-1)))
  edit.entries.name = '  '
  await trySaving()
  edit.entries.name = ' 许知夏'
  // Blank texts count as no experience at all.
  edit.entries.experiences = ['', ' ']
  await trySaving()
  expect([problems, await sent(save)]).toEqual([['请填写姓名', '请填写志愿者经历'], []])

  edit.entries.experiences = ['', '河岸清洁', ' ']
  await edit.save()
  expect(await edit.page.result).toBe('ok')
  // The name is sent as typed, with its leading space, while the blank experiences around the real
  // one are dropped.
  const [name, expList] = [' 许知夏', ['河岸清洁']]
  expect(await sent(save)).toEqual([
    { annex: null, avatar: null, birthday: null, experience: null, id: '', intro: '', name, expList },
  ])
})

// An empty id and a missing one must behave alike: the editor finds the résumé anyway and sends
// the id that the server gave it.
test.each([{ id: '' }, {}])(
  'keeps the unchanged fields of an existing résumé when opened with %j',
  async (input) => {
    await saveVolunteerInfo(written)
    const edit = await openEditor(input)
    expect(edit.hasChanges).toBe(false)
    // Removes the second of the two experiences, which leaves the single one expected in the
    // request.
    edit.entries.experiences.pop()
    expect(edit.hasChanges).toBe(true)
    await edit.save()
    expect(await sent(update)).toEqual([
      { ...VolunteerInfo.toJson(written), id: 'resume-13800000000', expList: ['河岸清洁'] },
    ])
  },
)

test('shows no form after a failed load, so that nothing is overwritten', async () => {
  await saveVolunteerInfo(written)
  await around.backend.answer({ path: info, status: 500 })
  const edit = await openEditor({ id: '1' })
  expect(edit.loadingStatus).toBe('failed')
  // Fills the entries directly, as a form would, to prove that `save` still sends nothing after
  // the failed load.
  Object.assign(edit.entries, { name: 'x', experiences: ['x'] })
  await edit.save()
  expect(await sent(update)).toEqual([])
  // No question is answered here, so the page has to close without asking.
  await edit.page.leave()
  expect(edit.page.isOpen).toBe(false)
})

test('asks before an unfinished résumé is left, even if nothing was entered', async () => {
  const edit = await openEditor()
  const leaving = edit.page.leave()
  expect(pages.routes.at(-1)!.view.props).toMatchObject({ title: '温馨提示' })
  // Closing the dialog with false means staying, so the page must still be open afterwards.
  pages.routes.at(-1)!.close(false)
  await leaving
  expect(edit.page.isOpen).toBe(true)
})

test('treats a first résumé as saved after a lost response if the server has it', async () => {
  const edit = await openEditor()
  Object.assign(edit.entries, { name: '许知夏', experiences: ['河岸清洁'] })
  // The server stores the résumé but its response is lost, so the editor has to discover that and
  // finish with 'ok' after a single request.
  await around.backend.answer({ path: save, drop: 'answer' })
  await edit.save()
  expect([await edit.page.result, (await sent(save)).length]).toEqual(['ok', 1])
})

// Declining keeps the stored introduction and leaves the page open; confirming stores the new
// introduction and closes the page.
test.each([
  [false, ['住在五栋，周末都有空。', true]],
  [true, ['新的', false]],
])('replaces a résumé from another phone only after a confirmation: %s', async (answer, expected) => {
  const edit = await openEditor()
  Object.assign(edit.entries, { name: '许知夏', intro: '新的', experiences: ['河岸清洁'] })
  // Stored only after the editor has opened, so the editor still takes this for a first résumé.
  await saveVolunteerInfo(written)
  // Not awaited yet, because saving waits for the answer given below; a rejection is ignored,
  // since only the outcome is checked.
  const saving = edit.save().catch(() => {})
  expect(await answerQuestion(answer)).toBe('你已有一份简历“许知夏”，要替换吗？')
  await saving
  expect([(await fetchVolunteerInfo())?.intro, edit.page.isOpen]).toEqual(expected)
})
