/*
 * Answers the requests about address books and regions. The handlers for a single address find it
 * in the owner's book through `ownAddress`, and those that save one read the input with
 * `readAddress`. Both throw a `Refusal` before the book is touched, so a refused request changes
 * nothing. The region requests need no customer.
 */
import {
  addAddress,
  addressInfo,
  addressPage,
  deleteAddress,
  editAddress,
  regionList,
  regionOfLocation,
  setDefaultAddress,
  type MemberAddress,
} from '../../src/features/address/contract.ts'
import { isMobile } from '../../src/ui/form/formValidator.ts'
import { ok, on, pageOf, type Call } from '../protocol.ts'
import { Refusal } from '../refusal.ts'
import { nameOfRegion, regionsBelow } from './regions.ts'

/** What a customer has entered. An address can be saved without a region; the checkout then asks for it. */
function readAddress({ fields }: Call<MemberAddress>) {
  const { name = '', mobile = '', telephone = '', address = '' } = fields
  // A missing region field gives NaN, which counts as "not chosen" in the checks below and is
  // saved as 0.
  const province_id = Number(fields.province_id)
  const city_id = Number(fields.city_id)
  const district_id = Number(fields.district_id)
  // Without a province the name stays empty and the codes aren't checked. With one, `undefined`
  // means that the codes don't belong together, which is refused.
  const full_address = province_id ? nameOfRegion(province_id, city_id, district_id) : ''
  if (full_address === undefined) throw new Refusal('请重新选择地区')
  // Measured before trimming, so surrounding spaces count towards the 200 characters.
  if ([name, telephone, address].some(({ length }) => length > 200)) throw new Refusal('内容过长')
  if (!name.trim()) throw new Refusal('请输入姓名')
  if (!isMobile(mobile)) throw new Refusal('请输入正确的手机号')
  return {
    name: name.trim(),
    mobile,
    telephone,
    full_address,
    address: address.trim(),
    province_id: province_id || 0,
    city_id: city_id || 0,
    district_id: district_id || 0,
    latitude: Number(fields.latitude) || 0,
    longitude: Number(fields.longitude) || 0,
    is_default: fields.is_default === '1' ? 1 : 0,
  }
}

/** The owner of the address book. A salesman uses the one of the customer being served. */
const ownerOf = ({ member, shop }: Call<object>) => shop.staff.buyerFor(member()).member_id
/**
 * Searches only the owner's book, so knowing the id of someone else's address isn't enough to read
 * or change it.
 */
const ownAddress = (call: Call<{ id: number }>) => call.shop.addresses.find(ownerOf(call), call.fields.id)

/** The two kinds of addresses are listed apart. */
function kindOf(type?: string) {
  // The kind arrives as text and is compared as text; a missing one is refused rather than taken
  // as 1.
  if (type !== '1' && type !== '2') throw new Refusal('请选择地址类型')
  return Number(type)
}

export const addressRoutes = [
  on(regionList, ({ fields }) => ok(regionsBelow(fields.pid ?? ''))),

  on(addressPage, (call) =>
    ok(pageOf(call.shop.addresses.of(ownerOf(call), kindOf(call.fields.type)), call.fields)),
  ),
  on(addressInfo, (call) => ok(ownAddress(call))),

  on(addAddress, (call) => {
    // The kind is set only when an address is added. Editing leaves it alone, so an address can't
    // move to the other list.
    call.shop.addresses.add(ownerOf(call), { ...readAddress(call), type: kindOf(call.fields.type) })
    return ok(undefined, { message: '添加成功' })
  }),
  on(editAddress, (call) => {
    // Replaces what was entered before: an optional field left out of the request is emptied or
    // set to 0, not kept.
    call.shop.addresses.edit(ownAddress(call), readAddress(call))
    return ok(undefined, { message: '修改成功' })
  }),
  on(setDefaultAddress, (call) => {
    call.shop.addresses.makeDefault(ownAddress(call))
    return ok(1)
  }),
  on(deleteAddress, (call) => {
    call.shop.addresses.remove(ownAddress(call))
    return ok()
  }),

  // Every location is answered with the shop's own district.
  on(regionOfLocation, ({ fields }) => {
    // A missing location is treated as an empty text, which fails the pattern because it has no
    // comma.
    if (!/^-?[\d.]+,-?[\d.]+$/.test(fields.latlng ?? '')) throw new Refusal('定位信息有误')
    const names = { province: '浙江省', city: '杭州市', district: '西湖区' }
    return ok({ ...names, province_id: 330000, city_id: 330100, district_id: 330106 })
  }),
]
