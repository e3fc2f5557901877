import { BaseController } from '@/framework/controllers/BaseController'
import { markAddressesChanged } from '@/framework/controllers/dataChanged'
import { QVLoadingStatus } from '@/framework/enums'
import { showConfirmDialog } from '@/framework/overlays/showConfirmDialog'
import { pickPlace } from '@/media/map/pickPlace'
import { showToast } from '@/net/overlay'
import { isMobileNumber } from '@/data/phoneNumbers'
import { isNullOrEmpty } from '@/data/values'
import {
  deleteAddress,
  fetchAddressInfo,
  saveAddress,
  ShippingAddress,
  updateAddress,
} from './shippingAddresses'

/** Makes a new address, or changes or deletes the one that the page was opened with. */
export class AddressEditController extends BaseController {
  contact = ''
  phone = ''
  address = ''
  houseNumber = ''
  isDefault = false
  private lat = 0
  private lon = 0

  get id() {
    return this.page.text('id')
  }

  /** Only once: what has been typed since then stays. */
  protected override async load() {
    if (!this.id || this.loadingStatus === QVLoadingStatus.completed) return
    const { contact, phone, address, houseNumber, acquiesce, lat, lon } = await fetchAddressInfo(this.id)
    this.contact = contact ?? ''
    this.phone = phone ?? ''
    this.address = address ?? ''
    this.houseNumber = houseNumber ?? ''
    this.isDefault = acquiesce === 1
    this.lat = lat ?? 0
    this.lon = lon ?? 0
  }

  async pickPlace() {
    const place = await pickPlace()
    if (!place) return
    this.address = place.address ?? ''
    this.houseNumber = place.name ?? ''
    this.lat = place.location.latitude
    this.lon = place.location.longitude
  }

  /** What is wrong or missing. */
  private problem() {
    if (isNullOrEmpty(this.contact)) return '请输入姓名'
    if (!isMobileNumber(this.phone)) return '请输入正确的手机号码'
    if (isNullOrEmpty(this.address)) return '请选择地址'
    if (isNullOrEmpty(this.houseNumber)) return '请输入门牌号'
  }

  async save() {
    const problem = this.problem()
    if (problem) return showToast(problem)
    const { id, contact, phone, address, houseNumber, lat, lon } = this
    const acquiesce = this.isDefault ? 1 : 0
    const changed = ShippingAddress.make({ contact, phone, acquiesce, address, lat, lon, houseNumber })
    if (id) await updateAddress(Object.assign(changed, { id }))
    else await saveAddress(changed)
    this.closeChanged(true)
  }

  async delete() {
    if (!(await showConfirmDialog('确定要删除当前地址？', { confirmText: '删除' }))) return
    await deleteAddress(this.id)
    this.closeChanged()
  }

  /** The user may already have gone back to the list. */
  private closeChanged(isSaved?: true) {
    markAddressesChanged()
    this.page.close(isSaved)
  }
}
