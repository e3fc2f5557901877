import { showSelectionSheet } from '@/framework/overlays/showSelectionSheet'
import { showToast } from '@/framework/overlays/toasts'
import { chooseOne } from '../forms/chooseOne'
import { loadedOnce } from '../forms/loadedOnce'
import { fetchTeams, idsOf, type MaintenanceTeam, type TeamMember } from './teams'

export class Assignment {
  team: MaintenanceTeam | null = null
  workers: TeamMember[] = []
  /** Called early, so that the picker opens at once. */
  readonly loadTeams

  constructor(teamType: number) {
    this.loadTeams = loadedOnce(() => fetchTeams(teamType))
  }

  async chooseTeam() {
    const team = await chooseOne(this.loadTeams, this.team, ({ name }) => name)
    if (team === this.team) return
    this.team = team
    this.workers = []
  }

  async chooseWorkers() {
    if (!this.team) return showToast('请选择班组')
    const members = this.team.assetUserGroupRelations ?? []
    const isChosen = ({ userId }: TeamMember) => this.workers.some((worker) => worker.userId === userId)
    const chosen = await showSelectionSheet(
      members.map(({ accountName }) => accountName ?? ''),
      { multiple: true, selected: [...members.keys()].filter((index) => isChosen(members[index])) },
    )
    if (chosen) this.workers = chosen.map((index) => members[index])
  }

  get body() {
    return { userGroupId: this.team?.id ?? null, maintIds: idsOf(this.workers) }
  }
}
