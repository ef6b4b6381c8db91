/*
 * Opens the list of red packets and checks the whole text of its rows, the state they offer to act
 * on, and what stands in for fields that are not given.
 */
import { expect, test, vi } from 'vitest'
import { appState } from '@/services/appState'
import { openScreen } from '@tests/openScreen'
import RedPackets from './list.vue'

test('a customer who comes back from opening a group sees which packets are being split', async () => {
  vi.spyOn(appState, 'isOn').mockReturnValue(true)
  // A time without a zone is read as local, so the expected text holds wherever the tests run.
  const end_time = new Date('2026-03-08T20:30').getTime() / 1000
  const packet = (hongbao_id: number, g_status: number) => ({
    hongbao_id,
    name: `采购红包${hongbao_id}号`,
    divide_num: 3,
    money: '50.50',
    end_time,
    g_status,
  })
  // `g_status` picks the last words of a row: 2 offers to split, 1 to look, and 0 says that a
  // group is forming.
  const answers = { 'hongbao/lists': { count: 2, page_count: 1, list: [packet(1, 2), packet(2, 1)] } }
  const { shows, comeBack } = openScreen(RedPackets, '/otherpages/hongbao/list/list', answers)
  const terms = '3名好友瓜分50.50元红包 有效期：2026-03-08 20:30:00 ￥50.50'
  await shows(`采购红包1号 ${terms} 去瓜分`)
  await shows(`采购红包2号 ${terms} 去查看`)
  answers['hongbao/lists'].list = [packet(1, 0), packet(2, 1)]
  comeBack()
  await shows(`采购红包1号 ${terms} 组队中`)
})

test('a red packet without a picture gets the default one, and without a known state no empty tag', async () => {
  vi.spyOn(appState, 'isOn').mockReturnValue(true)
  // Lacks `image`, `end_time` and `g_status`, so the row must end with its price.
  const packet = { hongbao_id: 1, name: '采购红包', divide_num: 3, money: '50.00' }
  const { page, shows } = openScreen(RedPackets, '/otherpages/hongbao/list/list', {
    'hongbao/lists': { count: 1, page_count: 1, list: [packet] },
  })
  // The sentence shortens 50.00 to 50, while the price keeps its decimals.
  await shows('3名好友瓜分50元红包')
  const row = page.querySelector('li')
  expect(row?.textContent.trim()).toMatch(/￥50\.00$/)
  expect(row?.querySelector('.packet-list__side')?.children).toHaveLength(1)
  expect(row?.querySelector('img')?.getAttribute('src')).toMatch(/\/hongbao\.svg$/)
})
