/*
 * Checks the title and link of the message that each screen offers for sharing. It mounts the
 * screens with `createApp` and answers `fetch` itself, so the requests pass through the app’s own
 * services. Each row gives the address to open, the data to answer with and the message to expect,
 * which is read from `topScreen` once the data has arrived.
 */
import { createApp, type Component } from 'vue'
import { expect, onTestFinished, test, vi } from 'vitest'
import { parseAddress, push, topScreen } from '@/platform/screens'
import { appState } from '@/services/appState'
import { renewToken } from '@/services/session'
import Bale from './promotionpages/bale/detail/detail.vue'
import Bargain from './promotionpages/bargain/launch/launch.vue'
import GroupPurchase from './promotionpages/pintuan/share/share.vue'
import GroupRebate from './promotionpages/rebate/rebate/share.vue'
import RedPacket from './otherpages/hongbao/index/index.vue'

/**
 * Five places with two taken leave three, the number in the title.
 */
const group = {
  group_id: 9,
  pintuan_id: 4,
  pintuan_num: 5,
  pintuan_count: 2,
  group_end_time: 2000,
  sku_name: '枸杞子 250g',
}
const packet = { hongbao_id: 4, member_id: 7, money: '20.00', status: 1 }
/**
 * A group of three with one member lacks two. With such a group the title counts the missing
 * friends instead of naming the sum, and the link gains a `gid`.
 */
const packetGroup = { group_id: 9, num: 3, member_list: [{ member_id: 7 }] }

test.each<[name: string, screen: Component, address: string, data: object, title: string, link: string]>([
  [
    'a group purchase',
    GroupPurchase,
    'promotionpages/pintuan/share/share?id=5',
    group,
    '还差3人拼团成功，枸杞子 250g',
    'promotionpages/pintuan/order/order?pintuan_id=4&group_id=9&source_member=7',
  ],
  [
    'a group rebate',
    GroupRebate,
    'promotionpages/rebate/rebate/share?id=5',
    group,
    '还差3人拼团成功，枸杞子 250g',
    'promotionpages/rebate/rebate/order?pinfan_id=4&group_id=9&source_member=7',
  ],
  [
    'a red packet',
    RedPacket,
    'otherpages/hongbao/index/index?hongbao_id=4',
    packet,
    '瓜分20元现金红包',
    'otherpages/hongbao/index/index?hid=4&id=7&source_member=7',
  ],
  [
    'a red packet with a group',
    RedPacket,
    'otherpages/hongbao/index/index?hongbao_id=4',
    { ...packet, group_info: packetGroup },
    '还差2人瓜分成功',
    'otherpages/hongbao/index/index?hid=4&gid=9&id=7&source_member=7',
  ],
  [
    'a bale',
    Bale,
    'promotionpages/bale/detail/detail?id=4',
    { price: '29.90', num: 3, status: 1 },
    '29.90元任选3件',
    'promotionpages/bale/detail/detail?id=4&source_member=7',
  ],
  [
    'a bargain',
    Bargain,
    'promotionpages/bargain/launch/launch?id=4',
    { launch_id: 4 },
    '嘿！朋友就差你这一刀了，帮一下忙呗~',
    'promotionpages/bargain/launch/launch?id=4&source_member=7',
  ],
])('friends who are invited to %s read what it is about', async (_, screen, address, data, title, link) => {
  renewToken('token')
  // The request for the member’s id gets 7, which comes back as `source_member=7` in each link;
  // any other request gets the data of the row.
  vi.stubGlobal('fetch', (path: string) =>
    Promise.resolve(
      Response.json({ code: 0, timestamp: 1000, data: path.includes('/member/id') ? 7 : data }),
    ),
  )
  // `appState` is shared by all tests of this file, so the old value is kept and put back at the
  // end.
  const { addonIsExit } = appState
  appState.setAddonIsexit({ pintuan: 1, bargain: 1 })
  push(parseAddress(`/${address}`))
  // The app is bare, so components that the screens expect by name have to be registered on it
  // before the mount.
  const app = createApp(screen)
  // Only the message matters here.
  for (const name of ['LoadView', 'PagedScrollList', 'QxEmpty']) app.component(name, () => undefined)
  app.mount(document.createElement('div'))
  onTestFinished(() => {
    app.unmount()
    appState.addonIsExit = addonIsExit
  })
  // The message depends on answers that arrive later, so it is polled. Fields other than title and
  // path are left open.
  await expect.poll(() => topScreen.value.share?.()).toMatchObject({ title, path: `/${link}` })
})
