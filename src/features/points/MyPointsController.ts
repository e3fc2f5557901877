import { BaseController } from '@/framework/controllers/BaseController'
import { fetchPoints, PointsInfo } from './points'

export class MyPointsController extends BaseController {
  info = PointsInfo.make()

  protected override async load() {
    this.info = await fetchPoints()
  }
}
