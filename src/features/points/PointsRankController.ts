import { BaseController } from '@/framework/controllers/BaseController'
import { fetchPointsRank, PointsRank } from './points'

export class PointsRankController extends BaseController {
  ranking = PointsRank.make()

  protected override async load() {
    this.ranking = await fetchPointsRank()
  }
}
