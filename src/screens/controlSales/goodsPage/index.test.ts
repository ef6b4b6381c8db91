/*
 * Opens the list of zones with a named and a nameless one, and checks the placeholders and where a
 * tap leads.
 */
import { expect, test } from 'vitest'
import { openScreens } from '@/platform/screens'
import { openScreen } from '@tests/openScreen'
import Zones from './index.vue'

test('each zone leads to its own goods, even one without a name', async () => {
  const { text, tap } = openScreen(Zones, '/controlSales/goodsPage/index', {
    'salecontrol/lists': {
      data: [
        { id: 4, name: '新客体验专区', desc: '所有客户均可采购' },
        { id: 5, name: '', desc: '' },
      ],
    },
  })
  await expect.poll(text).toMatch(/^新客体验专区所有客户均可采购暂无名称暂无备注/)
  // Only the second zone has placeholders, so its id 5 must arrive, as text.
  await tap('暂无名称 暂无备注')
  expect(openScreens.value.at(-1)).toMatchObject({
    path: '/pages/goods/list/list',
    query: { controlSales_id: '5' },
  })
})
