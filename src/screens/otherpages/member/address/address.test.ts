import { expect, test } from 'vitest'
import { notice } from '@/platform/dialogs/dialogs'
import { topScreen } from '@/platform/screens'
import { openScreen } from '../../../../../tests/support/openScreen'
import Address from './address.vue'

test('each address of the book can be changed or become the default one', async () => {
  const address = (id: number) => ({ id, name: `收货人${id}`, type: 2, is_default: Number(id === 1) })
  const list = [1, 2, 3].map(address)
  const { page, sentTo } = openScreen(Address, '/otherpages/member/address/address?type=2', {
    'memberaddress/page': { list },
    'memberaddress/setdefault': ({ id }) => {
      for (const each of list) each.is_default = Number(String(each.id) === id)
      return { code: 0, data: 1 }
    },
    'member/info': { member_id: 102, staff_type: 0 },
  })
  const marked = () =>
    [...page.querySelectorAll('[aria-pressed]')].map(({ ariaPressed }) => ariaPressed === 'true')
  const tap = (place: number, name: string) => {
    const buttons = page.querySelectorAll('article')[place]?.querySelectorAll('button') ?? []
    ;[...buttons].find(({ textContent }) => textContent.includes(name))?.click()
  }
  await expect.poll(marked).toEqual([true, false, false])
  for (const [place, states] of [
    [2, [false, false, true]],
    [1, [false, true, false]],
  ] as const) {
    notice.title = ''
    tap(place, '默认地址')
    await expect.poll(marked).toEqual(states)
    await expect.poll(() => notice.title).toBe('修改默认地址成功')
  }
  expect(sentTo('memberaddress/page')[0]).toMatchObject({ type: '2' })
  tap(2, '编辑')
  expect(topScreen.value.query).toMatchObject({ id: '3', type: '2' })
})
