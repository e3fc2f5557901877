/*
 * Lets two controllers of one page fail on their first load and checks that a single tap on the
 * retry button loads both again.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { defineComponent, h } from 'vue'
import { BaseController } from '../controllers/BaseController'
import { useController } from '../controllers/useController'
import { showOnPage } from '../views/testViews'
import PageScaffold from './PageScaffold.vue'

class Part extends BaseController {
  name = ''
  text = ''
  tries = 0
  protected override async load() {
    // The count is 0 only on the first try, which fails; the next one finds 1 and goes on.
    if (!this.tries++) throw new Error()
    this.text = this.name
  }
}
const use = (name: string) => useController(Part, { name })

test('reloads all failed controllers of the page with one 重新加载', async () => {
  showOnPage(
    defineComponent(() => {
      // Only the first controller is handed to the scaffold, so the second has to be found through
      // the page.
      const [frame, card] = ['一', '二'].map(use)
      return () => h(PageScaffold, { controller: frame }, () => frame.text + card.text)
    }),
  )
  await page.getByText('重新加载').click()
  // Both texts must be there: with only the first reloaded, 一 would stand alone.
  await expect.element(page.getByText('一二')).toBeVisible()
})
