import { showSelectionSheet } from '@/framework/overlays/showSelectionSheet'
import { reportError } from '@/framework/reportError'
import type { MediaGridItem } from '@/media/grids/mediaItems'
import { Assignment } from '../assignment/Assignment'
import { TeamType } from '../assignment/teams'
import { StaffFormController } from '../forms/StaffFormController'
import { InspectionResult, picturesOf, textsOf } from './patrolRecords'
import { fetchInspectionResult, updateInspectionResult } from './patrolRequests'
import { PointState, pointStateText } from './pointStates'

const choices: number[] = [PointState.faulty, PointState.normal]

export class PatrolResultController extends StaffFormController {
  protected override readonly success = '已提交'
  readonly entries = {
    state: null as number | null,
    /** In the order of the taps. */
    ticked: [] as string[],
    pictures: [] as MediaGridItem[],
    assignment: new Assignment(TeamType.patrol),
  }
  result = InspectionResult.make()

  override get done() {
    const { state, content, filePath, updateUserId: userId, updateUserName: userName } = this.result
    return state === null ? undefined : { state, remark: content, pictures: filePath, userId, userName }
  }

  get items() {
    return this.isReadOnly ? this.entries.ticked : textsOf(this.result.pointContent)
  }

  protected override async fill() {
    this.entries.assignment.loadTeams().catch(reportError)
    const { page } = this
    const taskId = 'taskId' in page.input ? page.text('taskId') : null
    this.result = await fetchInspectionResult(page.text('assetCode'), taskId)
    const { state, content, filePath } = this.result
    if (state !== null)
      Object.assign(this.entries, { state, ticked: textsOf(content), pictures: picturesOf(filePath) })
  }

  async chooseState() {
    const { entries } = this
    const selected = Math.max(choices.indexOf(entries.state ?? -1), 0)
    const chosen = await showSelectionSheet(choices.map(pointStateText), { selected: [selected] })
    if (chosen?.length) entries.state = choices[chosen[0]]
  }

  toggle(item: string) {
    const { ticked } = this.entries
    this.entries.ticked = ticked.includes(item) ? ticked.filter((other) => other !== item) : [...ticked, item]
  }

  protected override submission(pictures: string) {
    const { state, ticked, assignment } = this.entries
    const content = ticked.join(',')
    return {
      send: () =>
        updateInspectionResult({
          assetCode: this.page.text('assetCode'),
          id: this.result.id,
          state,
          content,
          ...(state === PointState.faulty && assignment.body),
          ...(pictures && { filePath: pictures }),
        }),
      report: { state, remark: content, pictures },
    }
  }
}
