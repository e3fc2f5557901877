import { expect, test } from 'vitest'
import { useTestPages } from '@/framework/controllers/testPages'
import { pages } from '@/framework/navigation/pageStack'
import { openNotificationMessage } from './openNotification'

useTestPages('/detail')

const schema = 'vorneluser://page/detail?id=1'
const carrying = (payload: object) => JSON.stringify({ body: { custom: JSON.stringify(payload) } })

test.each([
  ['a link', carrying({ type: 1, schema }), '/detail'],
  ['a link without a type', carrying({ schema }), '/detail'],
  ['a chat without a conversation', carrying({ type: 2, schema }), '/'],
  ['nothing', carrying({}), '/'],
  ['no text of ours', JSON.stringify({ body: {} }), '/'],
  ['another kind of text', JSON.stringify({ body: { custom: 'hello' } }), '/'],
  ['an object', JSON.stringify({ body: { custom: { schema } } }), '/'],
  ['no JSON', 'hello', '/'],
])('a notification with %s', async (_, message, path) => {
  openNotificationMessage(message)
  await Promise.resolve()
  expect(pages.current!.path).toBe(path)
})
