import { expect, test } from 'vitest'
import { openController, useTestPages } from '@/framework/controllers/testPages'
import { useBackend } from '@/net/testBackend'
import { updatePost } from '../editor/postWriting'
import { entriesOfPost, postJson } from '../editor/postEntries'
import { showPublishedPost } from '../postChanges'
import { fetchFeedPage } from '../lists/feedRequests'
import { PostDetailController } from './PostDetailController'

useBackend()
useTestPages('/post')

test('shows the new text after an edit, although the editor closes beneath another page', async () => {
  const [own] = (await fetchFeedPage('own', { currentPage: 1, numPerPage: 10 })).list
  const { controller: detail } = await openController(PostDetailController, '/post', {
    parameters: { id: own.id },
  })
  const json = postJson(entriesOfPost(own))
  showPublishedPost((await updatePost({ ...json, title: '改过的标题', id: own.id! }))!)
  await expect.poll(() => detail.post!.title).toBe('改过的标题')
})
