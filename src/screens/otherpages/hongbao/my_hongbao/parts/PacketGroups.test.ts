/*
 * Shows the customer's own groups and follows the button of the first one. The state of a group
 * decides the validity text, the words on the button and the address it leads to.
 */
import { expect, test } from 'vitest'
import { formatAddress, topScreen } from '@/platform/screens'
import { openScreen } from '@tests/openScreen'
import PacketGroups from './PacketGroups.vue'

const at = (time: string) => new Date(`2026-03-${time}`).getTime() / 1000
const group = {
  hongbao_id: 4,
  image: 'own.png',
  group_id: 9,
  name: '采购红包',
  divide_num: 3,
  money: '50.00',
}
const own = '/otherpages/hongbao/index/index?hongbao_id=4'

// Only the failed group that may still be looked at puts its `group_id` into the address. The
// others lead to the packet alone.
test.each([
  ['forming', { g_status: 0, end_time: at('08T20:30') }, '2026-03-08 20:30:00', '组队中', own],
  ['split', { g_status: 1, validity_type: 1, fixed_term: 7 }, '领取之日起7日内有效', '去查看', own],
  ['failed', { g_status: 2, is_look: 1 }, '', '去查看', `${own}&group_id=9`],
  ['failed and gone', { g_status: 2, is_look: 0 }, '', '重新组队', own],
])(
  'a group that is %s says how long its packet is valid, and leads on',
  async (_, fields, valid, way, link) => {
    // Hides the outer `own`, the address that the table above uses.
    const own = { ...group, start_time: at('05T09:07:02'), ...fields }
    // The customer has tried the same packet before.
    const list = [own, { ...own, group_id: 1 }]
    const { shows, page } = openScreen(PacketGroups, '/otherpages/hongbao/my_hongbao/my_hongbao', {
      'hongbao/launchPage': { count: 2, page_count: 1, list },
    })
    await shows(`发起组队 2026-03-05 09:07:02`)
    await shows(`采购红包 3名好友瓜分50元红包 有效期：${valid}`)
    expect(page.querySelector('img')?.src).toMatch(/\/own\.png$/)
    expect(page.querySelectorAll('li')).toHaveLength(2)
    const button = page.querySelector<HTMLElement>('footer button')
    expect(button?.textContent.trim()).toBe(way)
    button?.click()
    await expect.poll(() => formatAddress(topScreen.value)).toBe(link)
  },
)
