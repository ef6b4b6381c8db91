/*
 * Pins down how chat messages are converted and compared: rows and frames become messages,
 * messages become the fields that are sent, and lists are matched by content. Rows are built on
 * `noDialogRow`, so a test states just the fields that it is about. The functions are called
 * directly, without a room or a request.
 */
import { expect, test } from 'vitest'
import { noDialogRow } from '@/features/support/chatContract'
import { withEmoji } from './emojiTable'
import {
  fromFrame,
  fromHistory,
  newMessage,
  overlap,
  sayFields,
  toParagraph,
  toSaid,
  withoutArrived,
} from './messages'

const said = (...texts: string[]) =>
  texts.map((text) => fromHistory({ ...noDialogRow, content_type: 0, type: 0, consumer_say: text }))

// Without an expected number the longest fitting overlap wins, which would be 1 for 1, 好 and 好, 2.
// The expected 0 fits as well and is preferred, so both texts are kept. In the last row 2 doesn't
// fit, as 1, 2 isn't 2, 3, and the search goes down to 1.
test.each([
  ['the shown ones begin inside the page', ['1', '2', '3'], ['2', '3', '4'], undefined, 2],
  ['the page is shown wholly', ['1', '2'], ['1', '2', '3'], undefined, 2],
  ['an older page', ['1', '2'], ['3', '4'], undefined, 0],
  ['the same word, but between different ones', ['好', '2'], ['好', '3'], undefined, 0],
  ['equal words at the edge of a page', ['1', '好'], ['好', '2'], 0, 0],
  ['an expected number that doesn’t fit', ['1', '2'], ['2', '3'], 2, 1],
])('lists that share messages: %s', (_, earlier, later, expected, count) => {
  expect(overlap(said(...earlier), said(...later), expected)).toBe(count)
})

test('a sent message is found among the shop’s rows, even if only one side has its ids as text', () => {
  // The kinds differ too, `goods` here and `sendGood` in the row, but the comparison leaves the
  // kind out. One row with 在吗 removes one of the two equal texts.
  const sent = newMessage({ isItMe: true, contentType: 'goods', sku_id: '7' })
  const row = fromHistory({ ...noDialogRow, content_type: 1, type: 0, goods_sku_id: 7 })
  // The shop may keep the texts with different blanks.
  expect(withoutArrived([...said('在吗', '在吗'), sent], [...said(' 在吗&nbsp;'), row])).toEqual([
    expect.objectContaining({ content: '在吗' }),
  ])
})

test.each([
  ['', ''],
  ['<br>', ''],
  [' \n&nbsp;<br>', ''],
  ['<img src="a.png">', '<p><img src="a.png"></p>'],
  ['甲\n乙\n丙 &lt;b&gt;<br>', '<p>甲<br>乙<br>丙 &lt;b&gt;</p>'],
])('%j from the editor is sent as %j', (html, paragraph) => {
  expect(toParagraph(html)).toBe(paragraph)
})

test('only known tokens become pictures', () => {
  // The last token is opened twice. A token can't contain a bracket, so the inner one matches and
  // the outer `[emjoy_` stays as text.
  const html = withEmoji('<p>[您好] [emjoy_没有] [emjoy_[emjoy_微笑]</p>')
  expect(html.replace(/<img .*?>/g, '图')).toBe('<p>[您好] [emjoy_没有] [emjoy_图</p>')
})

test.each([
  [
    { contentType: 'string', content: '<p>在吗</p>' },
    { content_type: 0, message: '<p>在吗</p>' },
  ],
  [
    { contentType: 'image', image: 'upload/a.png ' },
    { content_type: 3, message: 'upload/a.png', site_id: 0 },
  ],
  [
    { contentType: 'sendOrder', order_id: '7' },
    { content_type: 2, order_id: '7', site_id: 0 },
  ],
  [
    { contentType: 'sendGood', sku_id: '31' },
    { content_type: 1, goods_id: '31', relate_data: '{}', site_id: 0 },
  ],
])('%o is sent as %o', (message, fields) => {
  expect(sayFields(toSaid(newMessage({ isItMe: true, ...message })), '{}')).toEqual(fields)
})

test.each([
  ['string', 0, { content: '您好' }],
  ['image', 3, { image: '您好' }],
  ['order', 2, { order_id: 7 }],
  ['goodssku', 1, { sku_id: 31 }],
])('what the service says (%s) is the same when it arrives and later', (type, content_type, shown) => {
  const data = { client_id: '', servicer_say: '您好', order_id: 7, goods_sku_id: 31 }
  // The customer's words are there as well, so taking them for the service's would be noticed.
  const row = { ...noDialogRow, ...data, consumer_say: '在吗', type: 1, content_type }
  for (const message of [fromFrame({ type, data }), fromHistory(row)]) {
    expect(message).toMatchObject({ isItMe: false, contentType: type, ...shown })
  }
})
