/*
 * Compares the HTML that `sanitise` returns with the expected string, character by character:
 * first what is removed, then what has to stay, then how styles and picture addresses are
 * rewritten. The last test covers `isBlank`. Since whole strings are compared, the order of
 * attributes counts as well.
 */
import { expect, test } from 'vitest'
import { isBlank } from './isBlank'
import { sanitise } from './sanitise'

/**
 * Each picture leaves `sanitise` with `loading="lazy"`, so the expected ones carry it.
 */
const picture = (attributes: string) => `<img ${attributes} loading="lazy">`

// Text inside a removed form stays, while that of a script or style goes with its tag. The `&#9;`
// is a tab, which browsers ignore within a scheme.
test.each([
  ['a script', '甲<script>alert(1)</script>乙', '甲乙'],
  ['a handler', '<p onclick="alert(1)">甲</p>', '<p>甲</p>'],
  ['a script behind a link', '<a href="java&#9;script:alert(1)">甲</a>', '<a>甲</a>'],
  ['a page behind a link', '<a href="data:text/html,<script>alert(1)</script>">甲</a>', '<a>甲</a>'],
  ['a frame', '甲<iframe src="https://example.com"></iframe><object data="x"></object>', '甲'],
  ['a form', '<form action="https://example.com"><input name="password">甲</form>', '甲'],
  ['styles for the whole app', '<style>body{display:none}</style>甲', '甲'],
  ['a drawing that acts', '<svg><a xlink:href="javascript:alert(1)"><text>甲</text></a></svg>', ''],
  [
    'a block over the app',
    '<p style="position: fixed; color: red;" class="modal">甲</p>',
    '<p style="color: red;">甲</p>',
  ],
  ['a picture that is none', '<img src="data:text/html,x" onerror="alert(1)">', '<img loading="lazy">'],
])('%s is taken out', (_, html, safe) => {
  expect(sanitise(html)).toBe(safe)
})

test.each([
  '<table border="1"><tbody><tr><td colspan="2">甲</td></tr></tbody></table>',
  '<a href="https://example.com/?a=1">甲</a><a href="/pages/goods/list/list">乙</a>',
  '<a href="tel:400-820-1234">甲</a>',
  picture('src="data:image/png;base64,AAAA"'),
  picture('src="https://example.com/a.png"'),
  picture('src="//example.com/a.png"'),
])('%s stays', (html) => {
  expect(sanitise(html)).toBe(html)
})

// The last column is the whole style expected afterwards. The repeated word makes 18 characters,
// more than the 12 up to which a line may keep `nowrap`. A width of 50em is neither a percentage
// nor at most 300px, so it goes and leaves an empty style.
test.each([
  ['a long line', `<span style="white-space: nowrap;">${'禁忌'.repeat(9)}</span>`, 'white-space: normal;'],
  [
    'a long cell',
    `<table style="white-space:nowrap"><tbody><tr><td style="">${'禁忌'.repeat(9)}</td></tr></tbody></table>`,
    'white-space: normal; min-width: min(12em, 40vw);',
  ],
  ['a wide block', '<p style="min-width: 50em;">甲</p>', ''],
  ['a line of code', '<p style="white-space: pre;">甲</p>', 'white-space: pre-wrap;'],
  [
    'a picture',
    `<p style="text-indent: 2em;">${picture('src="https://a.cn/b.png"')}图1</p>`,
    'text-indent: 0px;',
  ],
])('%s isn’t cut at the edge', (_, html, style) => {
  // The greedy `.*` finds the last style in the text: in the table, that is the cell's, while the
  // table's own `nowrap` has to stay unchanged.
  expect(sanitise(html)).toBe(html.replace(/(.*style=")[^"]*/, `$1${style}`))
})

// A full address in `data-src` wins over `src`; one without a host is used only if `src` is
// missing or holds inline data.
test.each([
  'src="/wait.gif" data-src="https://a.cn/b.png"',
  // A path of the other site.
  'src="https://a.cn/b.png" data-src="/b.png"',
])('a picture with %s shows as on the page that it was copied from', (attributes) => {
  expect(sanitise(`<img ${attributes}>`)).toBe(picture('src="https://a.cn/b.png"'))
})

test('stored pictures get the shop’s address', () => {
  expect(sanitise('<img src="/upload/a.png"><img src="upload/b.png">')).toBe(
    picture(`src="${location.origin}/upload/a.png"`) + picture(`src="${location.origin}/upload/b.png"`),
  )
})

// `trim` also removes the non-breaking space, and a picture counts as content without any words.
test.each([
  ['<p>&nbsp;</p><p><br></p> ', true],
  ['<p>甲</p>', false],
  ['<p><img src="a.png"></p>', false],
])('%s is blank: %s', (html, blank) => {
  expect(isBlank(html)).toBe(blank)
})
