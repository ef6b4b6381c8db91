import { addressDraft } from '@/features/address/addressBook'
import { addressInfo, noAddress, regionOfLocation, type MemberAddress } from '@/features/address/contract'
import { showToast } from '@/platform/dialogs'
import type { Query } from '@/platform/screens'
import type { Reply } from '@/services/endpoint'
import { inquire, request } from '@/services/request'

/** A new address becomes the default one. */
const newAddress = { ...noAddress, is_default: 1 }

/** What the form starts with, by the parameters of its screen; absent when it could not be loaded. */
export async function startingAddress(query: Query): Promise<Reply<MemberAddress | undefined>> {
  const { id, type, name, latng = '' } = query
  if (name) return locatedAddress(name, latng)
  if (id) return request(addressInfo, { id })
  const data = { ...newAddress, type: type === '2' ? 2 : 1 }
  return { code: 0, message: '', timestamp: 0, lost: false, answered: true, data }
}

/** Continues with a place that was chosen on a map. Such addresses are for local delivery. */
async function locatedAddress(address: string, latlng: string): Promise<Reply<MemberAddress | undefined>> {
  const reply = await inquire(regionOfLocation, { latlng })
  if (!reply.answered) return { ...reply, data: undefined }
  const { province, city, district, province_id, city_id, district_id } = reply.data
  const region = {
    province_id,
    city_id,
    district_id,
    full_address: [province, city, district].filter(Boolean).join('-'),
  }
  if (reply.code < 0) showToast({ title: '数据有误' })
  const [latitude = 0, longitude = 0] = latlng.split(',').map((degrees) => Number(degrees) || 0)
  const form = addressDraft.get() ?? newAddress
  const data = { ...form, ...(reply.code >= 0 && region), address, latitude, longitude, type: 2 }
  return { ...reply, code: 0, data }
}
