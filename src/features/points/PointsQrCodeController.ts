import { UserInfo } from '@/session/userRecords'
import { fetchUserInfo } from '@/session/userRequests'
import { BaseController } from '@/framework/controllers/BaseController'

export class PointsQrCodeController extends BaseController {
  user = UserInfo.make()

  protected override async load() {
    this.user = await fetchUserInfo()
  }
}
