/*
 * Loads the donation ranking of the union given as the page's `id`, starting from an empty
 * ranking.
 */
import { BaseController } from '@/framework/controllers/BaseController'
import { PointsRank } from '@/features/points/points'
import { fetchUnionDonateRank } from './unionPoints'

export class UnionScoreRankingsController extends BaseController {
  ranking = PointsRank.make()

  protected override async load() {
    this.ranking = await fetchUnionDonateRank(this.page.text('id'))
  }
}
