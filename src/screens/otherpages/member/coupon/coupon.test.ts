import { expect, test, vi } from 'vitest'
import { appState } from '@/services/appState'
import { openScreen } from '../../../../../tests/support/openScreen'
import Coupon from './coupon.vue'

test('only the first coupons are those of the reward that led here', async () => {
  vi.spyOn(appState, 'isOn').mockReturnValue(true)
  const coupons = Array.from({ length: 12 }, () => ({ coupon_name: '满减券', state: 1 }))
  const page = {
    get list() {
      return coupons.splice(0, 10)
    },
  }
  const { sentTo } = openScreen(Coupon, '/otherpages/member/coupon/coupon?related_id=9', {
    '/memberpage': page,
  })
  await expect.poll(() => sentTo('/memberpage').map(({ related_id }) => related_id)).toEqual(['9', '0'])
})
