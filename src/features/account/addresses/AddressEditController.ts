import { FormController } from '@/framework/forms/FormController'
import { showConfirmDialog } from '@/framework/overlays/showConfirmDialog'
import { pickPlace } from '@/media/map/pickPlace'
import { placeNamesAt } from '@/media/map/placeNamesAt'
import { showToast } from '@/framework/overlays/toasts'
import { isMobileNumber } from '@/data/phoneNumbers'
import { isBlank } from '@/data/texts'
import { addAddress } from './addAddress'
import { deleteAddress, fetchAddressInfo, ShippingAddress, updateAddress } from './shippingAddresses'

export class AddressEditController extends FormController {
  readonly entries = {
    contact: '',
    phone: '',
    address: '',
    houseNumber: '',
    isDefault: false,
    lat: 0,
    lon: 0,
  }

  private placeName: string | null = null

  get id() {
    return this.page.text('id')
  }

  protected override async fill() {
    if (!this.id) return
    const { contact, phone, address, houseNumber, acquiesce, lat, lon } = await fetchAddressInfo(this.id)
    Object.assign(this.entries, {
      contact: contact ?? '',
      phone: phone ?? '',
      address: address ?? '',
      houseNumber: houseNumber ?? '',
      isDefault: acquiesce === 1,
      lat: lat ?? 0,
      lon: lon ?? 0,
    })
  }

  /** The house number starts with the name of the place. A new place replaces that name and keeps the rest. */
  async pickPlace() {
    const formerNames = this.findPlaceNames()
    const place = await pickPlace()
    if (!place) return
    const { name = '', address = '', location } = place
    Object.assign(this.entries, { address, lat: location.latitude, lon: location.longitude })
    this.placeName = name
    const names = await formerNames
    const { houseNumber } = this.entries
    const former = names.find((known) => known && houseNumber.startsWith(known))
    if (former || !houseNumber) this.entries.houseNumber = name + houseNumber.slice(former?.length)
  }

  /** Saved addresses don't contain the name of their place, so it is looked up on the map. */
  private async findPlaceNames() {
    const { lat: latitude, lon: longitude } = this.entries
    if (this.placeName !== null) return [this.placeName]
    return latitude && longitude ? placeNamesAt({ latitude, longitude }) : []
  }

  private problem() {
    const { contact, phone, address, houseNumber } = this.entries
    if (isBlank(contact)) return '请输入姓名'
    if (!isMobileNumber(phone)) return '请输入正确的手机号码'
    if (isBlank(address)) return '请选择地址'
    if (isBlank(houseNumber)) return '请输入门牌号'
  }

  async save() {
    const problem = this.problem()
    if (problem) return showToast(problem)
    const { id, entries } = this
    const changed = ShippingAddress.make({ ...entries, id: id || null, acquiesce: entries.isDefault ? 1 : 0 })
    await this.submit(async () => {
      await (id ? updateAddress(changed) : addAddress(changed))
      this.page.close(true)
    })
  }

  async delete() {
    if (!(await showConfirmDialog('确定要删除当前地址？', { confirmText: '删除' }))) return
    await this.submit(async () => {
      await deleteAddress(this.id)
      this.page.close()
    })
  }
}
