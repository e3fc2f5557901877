/*
 * Edits the rights of a union: `fill` puts the current ones into `entries`, and `save` sends the
 * complete rows and closes the page.
 */
import { FormController, unsavedQuestion } from '@/framework/forms/FormController'
import { showToast } from '@/framework/overlays/toasts'
import { RightEntries } from './RightEntries'
import { fetchUnionRights, updateUnionRights } from './unionRights'

export class UnionRightsEditController extends FormController {
  readonly entries = { rights: new RightEntries() }
  protected override readonly exitQuestion = unsavedQuestion

  get unionId() {
    return this.page.text('unionId')
  }

  protected override async fill() {
    this.entries.rights.fill(await fetchUnionRights(this.unionId))
  }

  async save() {
    // Rows without a name or a description are left out of the request; if no row is complete,
    // nothing is sent.
    const { complete } = this.entries.rights
    if (!complete.length) return showToast('请填写权益内容')
    await this.submit(async () => {
      // A failed update throws before the page closes, so the entries stay on screen.
      await updateUnionRights(this.unionId, complete)
      this.page.close()
    })
  }
}
