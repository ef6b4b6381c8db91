/*
 * Each row is read by parseAddress and compared as a whole, so a surplus parameter fails as much
 * as a missing one; the second test sends difficult values through formatAddress and back.
 */
import { expect, test } from 'vitest'
import { formatAddress, parseAddress, withParameters } from './address'

// In the value 102,这2个便宜 the cut comes after the last digit before the first Chinese character,
// which leaves 102. B12片 stays whole, because keyword isn't a name whose values are cut.
test.each([
  ['pages/order/list/list', '/pages/order/list/list', {}],
  [' /x/y/?k=1\n', '/x/y', { k: '1' }],
  ['/x/y?k=1&name=%E7%BB%B4C%26%E9%92%99', '/x/y', { k: '1', name: '维C&钙' }],
  ['/x/y?name=钙+D3%20片', '/x/y', { name: '钙+D3 片' }],
  ['/x/y?name=5%葡萄糖&k=', '/x/y', { name: '5%葡萄糖', k: '' }],
  ['/x/y?k=1&src=https://a.cn/p?x=1&y=2#z', '/x/y', { k: '1', src: 'https://a.cn/p?x=1&y=2#z' }],
  ['/x/y?link=https%3A%2F%2Fa.cn%2F%3Fx%3D1%26y%3D2&k=1', '/x/y', { link: 'https://a.cn/?x=1&y=2', k: '1' }],
  [
    '/?scene=salesman_id-15&from=singlemessage&scene=1',
    '/',
    { scene: 'salesman_id-15', from: 'singlemessage' },
  ],
  ['/x/y?group_id=3&amp;source_member=102,这2个便宜', '/x/y', { group_id: '3', source_member: '102' }],
  ['/x/y?scene=id-5%26m-12。回T退订', '/x/y', { scene: 'id-5&m-12' }],
  ['/x/y?id=12,13&keyword=B12片', '/x/y', { id: '12,13', keyword: 'B12片' }],
  ['/x/y?coupon=4，仅限今天', '/x/y', { coupon: '4' }],
  ['/x/y?goods_id_arr=1,2，回T退订', '/x/y', { goods_id_arr: '1,2' }],
])('%s is read', (text, path, query) => {
  expect(parseAddress(text)).toEqual({ path, query })
})

test('parameters survive repeated formatting and parsing', () => {
  // formatAddress encodes the colon and slashes of src. Otherwise src would be read as an
  // unencoded web address and swallow last.
  const given = {
    plain: '维C&钙 5%葡萄糖+=?#/"',
    back: encodeURIComponent('/pages/goods/list/list?keyword=%E7%BB%B4C%26%E9%92%99'),
    src: 'https://a.cn/p?x=1&y=%20',
    last: '0',
  }
  // The number 0 has to arrive as '0', while undefined and null add no key.
  const address = withParameters(parseAddress('/x/y?k=1'), {
    ...given,
    last: 0,
    absent: undefined,
    unset: null,
  })
  const again = parseAddress(formatAddress(parseAddress(formatAddress(address))))
  expect(again.query).toEqual({ k: '1', ...given })
})
