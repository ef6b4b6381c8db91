import { expect, test } from 'vitest'
import { noDialogRow } from '@/features/support/chatContract'
import { withEmoji } from './emojiTable'
import { fromHistory, toParagraph, withoutArrived, withoutShown } from './messages'

const said = (...texts: string[]) =>
  texts.map((text) => fromHistory({ ...noDialogRow, content_type: 0, type: 0, consumer_say: text }))

test.each([
  ['what is shown already', ['1', '2', '3'], ['2', '3', '4'], ['1']],
  ['a page that is shown wholly', ['1', '2'], ['1', '2', '3'], []],
  ['nothing of an older page', ['1', '2'], ['3', '4'], ['1', '2']],
  ['nothing when there is only the same word between others', ['好', '2'], ['好', '3'], ['好', '2']],
  ['nothing when nothing is shown', ['1'], [], ['1']],
])('a page of the history loses %s', (_, page, shown, left) => {
  expect(withoutShown(said(...page), said(...shown)).map(({ content }) => content)).toEqual(left)
})

test.each([
  ['has arrived', ['在吗'], ['1', '在吗'], ['1'], []],
  ['has arrived once of twice', ['在吗', '在吗'], ['1', '在吗'], ['1'], ['在吗']],
  ['was said before in the same words', ['在吗'], ['1', '在吗'], ['1', '在吗'], ['在吗']],
])('a failed message that %s', (_, failed, page, before, left) => {
  const kept = withoutArrived(said(...failed), said(...page), said(...before))
  expect(kept.map(({ content }) => content)).toEqual(left)
})

test.each([
  ['', ''],
  ['<br>', ''],
  [' \n&nbsp;<br>', ''],
  ['<img src="a.png">', '<p><img src="a.png"></p>'],
  ['甲\n乙 &lt;b&gt;<br>', '<p>甲<br>乙 &lt;b&gt;</p>'],
])('%j from the editor is sent as %j', (html, paragraph) => {
  expect(toParagraph(html)).toBe(paragraph)
})

test('only known tokens become pictures', () => {
  const html = withEmoji('<p>[您好] [emjoy_没有] [emjoy_[emjoy_微笑]</p>')
  expect(html.replace(/<img .*?>/g, '图')).toBe('<p>[您好] [emjoy_没有] [emjoy_图</p>')
})
