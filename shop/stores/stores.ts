/*
 * Holds the fixed list of pick-up stores and gives it out sorted by distance from a place.
 */
import type { StoreRecord } from '../../src/features/stores/contract.ts'

const store = (
  store_id: number,
  store_name: string,
  address: string,
  latitude: number,
  longitude: number,
) => ({
  store_id,
  store_name,
  store_image: `upload/store/${store_name}.png`,
  open_date: '08:30-20:00',
  full_address: '浙江省-杭州市-西湖区',
  address,
  telphone: `0571-000000${store_id}`,
  latitude,
  longitude,
})

/** Where customers can collect their orders. */
const stores = [
  store(1, '西湖提货点', '示例路 2 号', 30.26, 120.13),
  store(2, '城北提货点', '示例大道 88 号', 30.33, 120.11),
  store(3, '滨江提货点', '示例街 16 号', 30.21, 120.2),
]

const kilometresPerDegree = 111

/** The stores with their distances from a place, the nearest first. Without a place, the distances are 0. */
export function storesNear(place?: { latitude: number; longitude: number }): StoreRecord[] {
  const distanceTo = ({ latitude, longitude }: (typeof stores)[number]) => {
    if (!place) return 0
    // A degree of longitude gets shorter away from the equator, hence the cosine. From 30.26,
    // 120.13 to store 2, the differences are 0.07 north and about 0.017 west, which gives 8.0 km.
    const east = (longitude - place.longitude) * Math.cos((latitude * Math.PI) / 180)
    return Number((Math.hypot(latitude - place.latitude, east) * kilometresPerDegree).toFixed(1))
  }
  // Sorting is stable, so stores with equal rounded distances, or all of them without a place,
  // keep the order of the list.
  return stores
    .map((each) => ({ ...each, distance: distanceTo(each) }))
    .sort((one, other) => one.distance - other.distance)
}
