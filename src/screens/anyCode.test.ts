/*
 * Opens screens with an answer that has the code -1 but carries data all the same, and checks that
 * a text from the data still shows. Each row pairs a screen with the one request that is answered
 * this way, and the address supplies the query that the screen is opened with.
 */
import type { Component } from 'vue'
import { test, vi } from 'vitest'
import { appState } from '@/services/appState'
import { openScreen } from '@tests/openScreen'
import Reservations from './highseasPage/myUserReservationInfo/myUserReservationInfo.vue'
import Coupon from './otherpages/goods/coupon_receive/coupon_receive.vue'
import AddressForm from './otherpages/member/address_edit/address_edit.vue'
import Balance from './otherpages/member/balance/balance.vue'
import InvitedFriends from './otherpages/member/invite_friends/parts/InvitedFriends.vue'
import Points from './otherpages/member/point/point.vue'
import Withdrawal from './otherpages/member/withdrawal_detail/withdrawal_detail.vue'
import GoodsList from './pages/goods/list/list.vue'

/**
 * This answer is paged, so the friends are in a list beside the number of pages, unlike the bare
 * lists in the last two rows.
 */
const friends = { page_count: 1, list: [{ source_member_nickname: '周宁' }] }

test.each<[shown: string, screen: Component, address: string, path: string, data: object]>([
  ['12.50', Balance, '/otherpages/member/balance/balance', 'memberaccount/info', { balance: '12.50' }],
  ['320', Points, '/otherpages/member/point/point', 'memberaccount/info', { point: 320 }],
  ['￥80.00', Withdrawal, '/x?id=3', 'memberwithdraw/detail', { apply_money: '80.00' }],
  ['开业礼券', Coupon, '/x?coupon_type_id=3', 'coupon/typeinfo', { coupon_name: '开业礼券' }],
  ['浙江省-杭州市', AddressForm, '/x?id=3', 'memberaddress/info', { full_address: '浙江省-杭州市' }],
  ['周宁', InvitedFriends, '/x', 'memberrecommend/lists', friends],
  ['热敷贴', GoodsList, '/x?ifAllType=true', 'goodsBreedPage', [{ sku_id: 3, goods_name: '热敷贴' }]],
  ['边城药店', Reservations, '/x', 'memberAppointmentList', [{ nickname: '边城药店' }]],
])(
  '“%s” shows although the shop sends it with the code of a failure',
  async (shown, screen, address, path, data) => {
    // Makes each isOn check come out true, so that what shows doesn't depend on the settings.
    vi.spyOn(appState, 'isOn').mockReturnValue(true)
    // The row's path becomes the key: memberaccount/info, for instance, answers with the code -1
    // and a balance of 12.50.
    const { shows } = openScreen(screen, address, { [path]: { code: -1, message: '', data } })
    await shows(shown)
  },
)
