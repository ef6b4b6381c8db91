/*
 * Opens the page of a red packet against canned answers and checks what the customer reads, can
 * tap and can share. The fixtures `packet` and `group` are spread and overridden, so a test names
 * just the fields that matter to it. The outcomes are awaited, since they depend on answers that
 * arrive after the screen has opened.
 */
import { expect, test } from 'vitest'
import { topScreen } from '@/platform/screens'
import { openScreen } from '@tests/openScreen'
import RedPacket from './index.vue'

const packet = { hongbao_id: 4, member_id: 104, money: '50.00', status: 1 }
const group = {
  group_id: 9,
  num: 3,
  header_id: 104,
  member_list: [{ member_id: 104 }],
  end_time: Date.now() / 1000 + 3600,
}
const link = '/otherpages/hongbao/index/index?hid=4'

// The group wants 3 members and has 1, so 2 places are free to invite friends to. Without a group
// there are no places, and the link carries no `gid`.
test.each([
  ['the packet', {}, 0, '立即领取', '瓜分50元现金红包', `${link}&id=104&source_member=104`],
  [
    'a group',
    { group_info: group },
    2,
    '仅差2人',
    '还差2人瓜分成功',
    `${link}&gid=9&id=104&source_member=104`,
  ],
])('a customer invites others to %s', async (_, fields, places, text, title, path) => {
  const { page, shows } = openScreen(RedPacket, '/otherpages/hongbao/index/index?hongbao_id=4', {
    'hongbao/info': { ...packet, ...fields },
    '/api/member/id': { code: 0, data: 104 },
  })
  await shows(text)
  expect(page.querySelectorAll('[aria-label="邀请好友"]')).toHaveLength(places)
  // The sharer's number has a request of its own, `/api/member/id`, so the link may be complete
  // later than the text above.
  await expect.poll(() => topScreen.value.share?.()).toEqual({ title, path })
})

test('a packet whose group is being opened can’t be opened twice', async () => {
  const { control, tap } = openScreen(RedPacket, '/otherpages/hongbao/index/index?hongbao_id=4', {
    'hongbao/info': packet,
  })
  // The element is kept from before the tap, so the last check sees this very button turn
  // disabled.
  const launch = await control('立即领取')
  expect(launch.matches(':disabled')).toBe(false)
  await tap('立即领取')
  await expect.poll(() => launch.matches(':disabled')).toBe(true)
})

test('a customer who comes back to a packet sees who has joined meanwhile', async () => {
  const answers = { 'hongbao/info': { ...packet, group_info: group } }
  const address = '/otherpages/hongbao/index/index?hongbao_id=4'
  const { shows, comeBack } = openScreen(RedPacket, address, answers)
  await shows('仅差2人')
  const member_list = [...group.member_list, { member_id: 105 }]
  // The screen's next request reads this new value, since `answers` is still the same object. With
  // 2 of 3 members, the gap falls from 2 to 1.
  answers['hongbao/info'] = { ...packet, group_info: { ...group, member_list } }
  comeBack()
  await shows('仅差1人')
})

test('a group with 40 hours left says so, and a packet without rules has no empty part for them', async () => {
  // The spare minute keeps the hours at 40 while the test runs. They count on past 24 and don't
  // turn into days.
  const end_time = Date.now() / 1000 + 40 * 3600 + 60
  const { shows, text } = openScreen(RedPacket, '/otherpages/hongbao/index/index?hongbao_id=4', {
    'hongbao/info': { ...packet, group_info: { ...group, end_time } },
  })
  await shows('距结束 40:00:')
  // Only the button for the rules has these words.
  expect(text().match(/活动说明/g)).toHaveLength(1)
})

// Once the group's status is 1, membership decides: 104 is in the list and reads a sum, while 7 is
// neither in it nor the header 101, and is late.
test.each([
  ['got a share of the red packet', 104, '恭喜你，成功瓜分现金红包 12.30元 红包已存入您的账户余额中'],
  ['came too late', 7, '来晚了，红包已被瓜分完'],
])('a customer who %s reads so', async (_, member_id, shown) => {
  const member_list = [
    { member_id: 101, money: '37.70' },
    { member_id: 104, money: '12.30' },
  ]
  const { shows } = openScreen(RedPacket, '/otherpages/hongbao/index/index?hongbao_id=4', {
    'hongbao/info': {
      ...packet,
      member_id,
      group_info: { ...group, header_id: 101, status: 1, member_list },
    },
  })
  await shows(shown)
})
