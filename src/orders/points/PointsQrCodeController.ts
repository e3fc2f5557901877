import { UserInfo } from '@/account/userRecords'
import { fetchUserInfo } from '@/account/userRequests'
import { BaseController } from '@/framework/controllers/BaseController'

export class PointsQrCodeController extends BaseController {
  user = UserInfo.make()

  protected override async load() {
    this.user = await fetchUserInfo()
  }
}
