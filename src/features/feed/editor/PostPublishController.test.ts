import { beforeEach, expect, test } from 'vitest'
import { attachToPage, useTestPages } from '@/framework/controllers/testPages'
import { QVLoadingStatus } from '@/framework/loadingStates'
import { pages } from '@/framework/navigation/pageStack'
import { RemoteMediaItem } from '@/media/grids/mediaItems'
import { toasts } from '@/framework/overlays/testToasts'
import { signInAs, useBackend } from '@/net/testBackend'
import { userSession } from '@/session/session'
import { SchoolCourse } from '@/shared/courses/SchoolCourse'
import { TopicTag } from '@/shared/topics/topicTags'
import { fetchPostDetail } from '../detail/postRequests'
import { fetchPostDraftPage } from '../drafts/postDrafts'
import { fetchFeedPage } from '../lists/feedRequests'
import { forgetPublished, published } from '../postChanges'
import { placeOf, PostPlace } from './postEntries'
import { PostPublishController } from './PostPublishController'

const around = useBackend()
useTestPages('/postsPublish')
beforeEach(forgetPublished)

const { phone } = globalThis as unknown as {
  phone: { shell: { emit(event: string, value: string): void } }
}
const savePath = '/v2/feed/status/save'
const firstPage = { currentPage: 1, numPerPage: 10 }
const bodies = async (path: string) => (await around.backend.requests(path)).map(({ body }) => body)
const text = '江边 #春天'
const ownPosts = async () =>
  (await fetchFeedPage('own', firstPage)).list.filter(({ content }) => content === text)

async function open(input = {}) {
  const editor = attachToPage(new PostPublishController(), input, '/postsPublish')
  await editor.loadAndMarkCompleted()
  return editor
}

const picture = (name: string) => new RemoteMediaItem(`https://example.com/${name}.jpg?w=30&h=40`)
async function write(fields: Partial<PostPublishController> = {}) {
  const editor = await open()
  Object.assign(editor, { media: [picture('1')], title: '日出', ...fields })
  editor.content.text = text
  return editor
}

test('publishes all entries and opens the home page', async () => {
  const editor = await write({
    media: [picture('1'), picture('2')],
    activities: [{ id: '2', indexImg: null, activityName: null }],
    courses: [SchoolCourse.make()],
    place: PostPlace.make({ name: '码头', lat: '22.5', lon: '113.9' }),
  })
  editor.content.chosenTopicTags = [TopicTag.make({ id: 't1' }), TopicTag.make()]
  await editor.publish()
  const [first, second] = [picture('1').url, picture('2').url]
  expect(await bodies(savePath)).toEqual([
    {
      mediasType: 0,
      medias: `${first},${second}`,
      cover: first,
      title: '日出',
      content: text,
      topicId: 't1',
      tids: '2',
      cids: '',
      zone: { name: '码头', address: null, lat: '22.5', lon: '113.9' },
    },
  ])
  expect([pages.current?.path, published.value[0].post.title]).toEqual(['/', '日出'])
})

test('publishes a video by itself and rejects a post without media', async () => {
  const video = new RemoteMediaItem('https://example.com/1.mp4', picture('1').url, true)
  await (await write({ media: [video] })).publish()
  expect(await bodies(savePath)).toEqual([
    { mediasType: 1, medias: video.url, cover: video.preview, title: '日出', content: text },
  ])
  const [post] = await ownPosts()
  expect((await open({ id: post.id, isEdit: '1' })).media).toEqual([video])

  const empty = await write({ media: [] })
  await empty.publish()
  expect([toasts.at(-1), empty.page.isOpen]).toEqual(['请选择图片或视频', true])
  expect(await bodies(savePath)).toHaveLength(1)
})

const draftPath = '/v2/feed/statusDraft/save'
const lose = (path: string) => around.backend.answer({ path, drop: 'answer' })
/** Loses the response and also fails the request that looks for the result. */
async function loseUnseen(path: string) {
  await lose(path)
  const list = path === savePath ? '/v2/feed/status/myPage' : '/v2/feed/statusDraft/page'
  await around.backend.answer({ path: list, status: 500 })
}
const ownDrafts = async () =>
  (await fetchPostDraftPage(firstPage)).list.filter(({ content }) => content === text)
const titles = (items: { title: string | null }[]) => items.map(({ title }) => title)

test.each([[], [SchoolCourse.make({ id: '1' })]])(
  'treats a post or a draft as sent if only its response was lost',
  async (...courses) => {
    const editor = await write({ courses })
    await lose(savePath)
    await editor.publish()
    expect([editor.page.isOpen, published.value[0].post.title]).toEqual([false, '日出'])

    const other = await write({ title: '日落', courses })
    await lose(draftPath)
    await other.saveDraft()
    expect([other.page.isOpen, toasts.at(-1)]).toEqual([false, '保存成功'])
    expect([titles(await ownPosts()), titles(await ownDrafts())]).toEqual([['日出'], ['日落']])
  },
)

test.each([
  ['晨跑', '晨跑', ['晨跑']],
  ['夜跑', '月亮', ['月亮', '夜跑']],
])('publishes “%s” with a lost response, then “%s”, as %j', async (title, next, expected) => {
  const editor = await write({ title })
  await loseUnseen(savePath)
  await expect(editor.publish()).rejects.toThrow()
  expect([editor.page.isOpen, editor.title, editor.saving]).toEqual([true, title, null])
  editor.title = next
  await editor.publish()
  expect(titles(await ownPosts())).toEqual(expected)
})

test('restores an unpublished post after the phone has ended the app', async () => {
  const editor = await write()
  await around.backend.answer({ path: savePath, drop: true })
  await expect(editor.publish()).rejects.toThrow()
  phone.shell.emit('lifecycle', 'paused')

  const again = await open()
  expect([again.entries, again.hasChanges]).toEqual([editor.entries, true])
  await again.publish()
  expect(await ownPosts()).toHaveLength(1)
  again.onClose()
  expect((await open()).content.text).toBe('')
})

test('deletes an unfinished post at a logout', async () => {
  await write()
  phone.shell.emit('lifecycle', 'paused')
  userSession.logoutSession()
  signInAs('13800000000')
  expect((await open()).content.text).toBe('')
})

test('deletes a draft whose response was lost when its post is published', async () => {
  const editor = await write()
  await loseUnseen(draftPath)
  await expect(editor.saveDraft()).rejects.toThrow()
  await editor.publish()
  expect([await ownPosts(), await ownDrafts()]).toMatchObject([{ length: 1 }, { length: 0 }])
})

test.each([
  ['春游', '春游', '/', []],
  ['秋游', '冬泳', '/postsDraft', ['冬泳']],
])(
  'saves the published draft “%s”, whose response was lost, as “%s” and opens %s',
  async (title, next, page, drafts) => {
    await (await write({ title })).saveDraft()
    const [{ id }] = await ownDrafts()
    attachToPage(new PostPublishController(), {}, '/postsDraft')
    const editor = await open({ id })
    await loseUnseen(savePath)
    await expect(editor.publish()).rejects.toThrow()
    editor.title = next
    await editor.saveDraft()
    expect([pages.current?.path, titles(await ownPosts())]).toEqual([page, [title]])
    expect(titles(await ownDrafts())).toEqual(drafts)
  },
)

test('deletes the draft of an already published post when it is published again', async () => {
  const editor = await write()
  await loseUnseen(savePath)
  await expect(editor.publish()).rejects.toThrow()
  await around.backend.answer({ path: '/v2/feed/status/myPage', status: 500 })
  await editor.saveDraft()
  const [{ id }] = await ownDrafts()
  await (await open({ id })).publish()
  expect([await ownPosts(), await ownDrafts()]).toMatchObject([{ length: 1 }, { length: 0 }])
})

test('sends a post again after a refusal', async () => {
  const editor = await write()
  await around.backend.answer({ path: savePath, body: { code: 500, message: '内容审核中' } })
  await expect(editor.publish()).rejects.toThrow('内容审核中')
  await Promise.all([editor.publish(), editor.publish(), editor.saveDraft()])
  expect(await bodies(savePath)).toHaveLength(2)
  expect(await ownPosts()).toHaveLength(1)
})

test('restores and updates a draft, and deletes it once it is published', async () => {
  const fields = {
    activities: [{ id: '2', indexImg: null, activityName: null }],
    place: PostPlace.make({ name: '码头', address: '滨江路', lat: '22.5', lon: '113.9' }),
  }
  const editor = await write(fields)
  await editor.saveDraft()
  expect([toasts.at(-1), editor.page.isOpen]).toEqual(['保存成功', false])
  const drafts = async () => (await fetchPostDraftPage(firstPage)).list
  const [{ id }, ...others] = await drafts()

  const again = await open({ id })
  expect(again.entries).toMatchObject({ media: [picture('1')], title: '日出', place: fields.place })
  expect([again.content.text, again.activities.map(({ id }) => id)]).toEqual([text, ['2']])
  expect(again.hasChanges).toBe(false)
  again.title = '新标题'
  await again.saveDraft()
  expect((await drafts()).map(({ title }) => title)).toEqual(['新标题', ...others.map(({ title }) => title)])

  await (await open({ id })).publish()
  expect(await drafts()).toEqual(others)
})

test('updates a published post, or saves it as a new draft', async () => {
  await (await write()).publish()
  const [{ id }] = await ownPosts()
  const edit = await open({ id, isEdit: '1' })
  edit.media = [...edit.media, picture('2')]
  await edit.publish()
  expect((await fetchPostDetail(id!)).mediasVOs).toEqual([picture('1').url, picture('2').url])
  expect(await ownPosts()).toHaveLength(1)

  await (await open({ id, isEdit: '1' })).saveDraft()
  expect(await bodies('/v2/feed/statusDraft/update')).toEqual([])
  expect(await ownPosts()).toHaveLength(1)
})

test.each([{ status: 500 }, { body: { code: 200, data: {} } }])(
  'doesn’t overwrite a draft that failed to load: %j',
  async (answer) => {
    await around.backend.answer({ path: '/v2/feed/statusDraft/detail', ...answer })
    const editor = await open({ id: 'draft1' })
    expect(editor.loadingStatus).toBe(QVLoadingStatus.failed)
    await editor.saveDraft()
    await editor.publish()
    expect([await bodies('/v2/feed/statusDraft/update'), await bodies(savePath)]).toEqual([[], []])
  },
)

test.each([
  [{ title: '日出' }, '', false],
  [{}, '江边', true],
  [{ media: [picture('1')] }, '', true],
])('asks before %j and the text "%s" are discarded: %s', async (fields, text, asks) => {
  const editor = await open()
  Object.assign(editor, fields)
  editor.content.text = text
  expect(editor.hasChanges).toBe(asks)
})

test.each([
  [{ name: '码头', lat: '', lon: '113.9' }, null],
  [{ name: '码头', lat: '?', lon: '113.9' }, null],
  [null, null],
  [{ lat: 22.5, lon: '113.9' }, '22.5'],
])('reads from the place %j the latitude %s', (zone, lat) => expect(placeOf(zone)?.lat ?? null).toBe(lat))
