/*
 * Loads the user's résumé, or null without one, and opens the editor or the registration
 * accordingly.
 */
import { BaseController } from '@/framework/controllers/BaseController'
import { openResumeEditor, openVolunteerRegistration } from '../routes'
import { fetchVolunteerInfo, type VolunteerInfo } from './resumes'

export class VolunteerResumeController extends BaseController {
  resume: VolunteerInfo | null = null

  protected override async load() {
    this.resume = await fetchVolunteerInfo()
  }

  async openEditor() {
    const { resume } = this
    const result = await (resume ? openResumeEditor(resume.id ?? '') : openVolunteerRegistration())
    // Reloads only if the page closed with a result, such as the editor's 'ok' after saving.
    if (result != null) await this.loadAndMarkCompleted()
  }
}
