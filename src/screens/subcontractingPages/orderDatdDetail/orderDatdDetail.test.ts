/*
 * Opens the documents screen with both kinds of documents in one answer, so that the parameter
 * `name` alone decides which list and which title appear.
 */
import { expect, test } from 'vitest'
import { topScreen } from '@/platform/screens'
import { openScreen } from '@tests/openScreen'
import Documents from './orderDatdDetail.vue'

const file = (name: string) => ({ name, type: 'pdf', path: `upload/${name}.pdf` })

test.each([
  ['1', '下载产品资料', ['说明书', '批件']],
  ['2', '下载检验报告', ['检验报告']],
])('the documents %s of a goods item are those that were asked for', async (name, title, names) => {
  const address = `/subcontractingPages/orderDatdDetail/orderDatdDetail?name=${name}&goodsId=7`
  const screen = openScreen(Documents, address, {
    orderGoodsAnnex: {
      // The documents count, whatever code comes with them.
      code: -1,
      product_data: [file('说明书'), file('批件')],
      inspection_data: [file('检验报告')],
    },
  })
  // Reads the names in page order. They are polled because the answer arrives after the screen has
  // opened, and a document of the other kind would make the lists differ.
  const shown = () =>
    [...screen.page.querySelectorAll('.document__name')].map(({ textContent }) => textContent)
  await expect.poll(shown).toEqual(names)
  expect(topScreen.value.title).toBe(title)
  expect(screen.sentTo('orderGoodsAnnex')).toMatchObject([{ goods_id: '7' }])
})
