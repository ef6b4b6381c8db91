import { expect, test } from 'vitest'
import { noDialogRow } from '@/features/support/chatContract'
import { withEmoji } from './emojiTable'
import { fromHistory, newMessage, overlap, toParagraph, withoutArrived } from './messages'

const said = (...texts: string[]) =>
  texts.map((text) => fromHistory({ ...noDialogRow, content_type: 0, type: 0, consumer_say: text }))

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
  const html = withEmoji('<p>[您好] [emjoy_没有] [emjoy_[emjoy_微笑]</p>')
  expect(html.replace(/<img .*?>/g, '图')).toBe('<p>[您好] [emjoy_没有] [emjoy_图</p>')
})
