/*
 * Opens a screen on two rows from a simulated shop, taps a button of the second row and compares
 * the address of the screen that opens. This shows that the id and the lists of the tapped row get
 * into the query, with commas written as %2C.
 */
import type { Component } from 'vue'
import { expect, test } from 'vitest'
import { formatAddress, topScreen } from '@/platform/screens'
import { openScreen } from '@tests/openScreen'
import ManagedZones from './membersalControl/index/index.vue'
import ZoneGroups from './membersalControl/list/index.vue'
import Zones from './salControl/index/index.vue'

/**
 * The first row has a different id and no lists, so a link built from the wrong row can't match.
 */
const rows = [
  { id: 4, label_name: '新客体验专区' },
  { id: 5, label_name: '诊所常备专区', goods_arr: [7, 9], member_group_ids: [1, 2] },
]
const [managed, open] = ['/tosubcontract/membersalControl', '/tosubcontract/salControl']

test.each<[button: string, screen: Component, from: string, path: string, to: string]>([
  [
    '订单列表',
    ManagedZones,
    `${managed}/index/index`,
    'saleControlSalerList',
    `${managed}/menberprderlist/list?id=5`,
  ],
  [
    '人员管理',
    ManagedZones,
    `${managed}/index/index`,
    'saleControlSalerList',
    `${managed}/list/index?member_group_ids=1%2C2`,
  ],
  [
    '管理',
    ZoneGroups,
    `${managed}/list/index?member_group_ids=1%2C2`,
    'saleMemberGroup',
    `${managed}/userlist/index?id=5`,
  ],
  [
    '诊所常备专区',
    Zones,
    `${open}/index/index`,
    'saleControlList',
    `${open}/list/index?sale_control=5&goods_arr=7%2C9`,
  ],
])('“%s” opens what belongs to the zone or group that was tapped', async (name, screen, from, path, to) => {
  const { page, shows, sentTo } = openScreen(screen, from, { [path]: rows })
  // The buttons are collected just once, so the rows have to be there first.
  await shows('诊所常备专区')
  const buttons = [...page.querySelectorAll('button')].filter(
    ({ textContent }) => textContent.trim() === name,
  )
  // Where each row has a button of this name, the last one belongs to row 5.
  buttons.at(-1)?.click()
  await expect.poll(() => formatAddress(topScreen.value)).toBe(to)
  // The groups in the screen's own address must also narrow its first request.
  if (screen === ZoneGroups) expect(sentTo(path)[0]).toMatchObject({ member_group_ids: '1,2' })
})
