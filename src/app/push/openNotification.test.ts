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
  ['an empty payload', carrying({}), '/'],
  ['no payload', JSON.stringify({ body: {} }), '/'],
  ['a payload that is no JSON', JSON.stringify({ body: { custom: 'hello' } }), '/'],
  ['an object as its payload', JSON.stringify({ body: { custom: { schema } } }), '/'],
  ['invalid JSON', 'hello', '/'],
])('opens the page of a notification with %s, if there is one', async (_, message, path) => {
  openNotificationMessage(message)
  await Promise.resolve()
  expect(pages.current!.path).toBe(path)
})
