/*
 * Opens a screen with the picture block and checks its grid, its links and its variant made of
 * HTML. `show` reads the settings through the block's schema, so a test only names what matters to
 * it.
 */
import { expect, test } from 'vitest'
import { h } from 'vue'
import { blockSettings } from '@/features/layouts/settings'
import { readAs } from '@/platform/json'
import { formatAddress, topScreen } from '@/platform/screens'
import { openScreen } from '@tests/openScreen'
import DiyRubikCube from './diy-rubik-cube.vue'

function show(settings: object) {
  const value = readAs(settings, blockSettings.RubikCube)
  return openScreen(() => h(DiyRubikCube, { value }), '/otherpages/diy/diy/diy?name=a', {}).page
}

// The third value is the grid area of the first picture: the large one spans two rows in
// “large-left” and two columns in “large-top”.
test.each([
  ['row-of-two', 2, ''],
  ['row-of-three', 3, ''],
  ['row-of-four', 4, ''],
  ['large-left', 2, 'span 2 / span 1'],
  ['large-top', 2, 'span 1 / span 2'],
])('pictures as “%s” have %i columns, and missing ones take no room', (selectedTemplate, columns, first) => {
  // The second entry has no picture, so four entries give three cells. The rest must move up
  // without an area of their own.
  const list = ['a', '', 'b', 'c'].map((name) => ({ imageUrl: name && `upload/${name}.png` }))
  const cube = show({ selectedTemplate, list }).querySelector<HTMLElement>('.diy-rubik-cube')
  expect(cube?.style.gridTemplateColumns).toBe(`repeat(${columns}, 1fr)`)
  const areas = [...(cube?.querySelectorAll<HTMLElement>('.diy-rubik-cube__cell') ?? [])].map(
    ({ style }) => style.gridArea,
  )
  expect(areas).toEqual([first, '', ''])
})

test('a single picture shows, and leads where it says', () => {
  const link = { wap_url: '/pages/goods/list/list?category_id=3' }
  show({ list: [{ imageUrl: 'upload/a.png', link }] })
    .querySelector('button')
    ?.click()
  expect(formatAddress(topScreen.value)).toBe(link.wap_url)
})

test('a block with texts of its own shows their pictures, too', () => {
  // The quotes are escaped as they stand in the layout and must be decoded, or the picture would
  // get a wrong address.
  const diyHtml = '<p>春节</p><img src=&quot;/upload/a.png&quot;>'
  const page = show({ selectedTemplate: 'custom-rubik-cube', diyHtml })
  expect([page.textContent.trim(), page.querySelector('img')?.getAttribute('src')]).toEqual([
    '春节',
    expect.stringMatching(/\/upload\/a\.png$/),
  ])
})
