/*
 * Mounts the faces of groups of different sizes and reads them back as text, one word for each
 * list item. The properties come from `pintuanKind.sharedFaces`, so its choice of members is
 * tested together with the component.
 */
import { createApp } from 'vue'
import { expect, test } from 'vitest'
import { pintuanKind } from '../pintuan/groupKind'
import GroupFaces from './GroupFaces.vue'

/**
 * Each picture is named after its member's id, which lets the test check the order.
 */
const members = (count: number) =>
  Array.from({ length: count }, (_, index) => ({ member_id: index + 1, member_img: `${index + 1}.png` }))

// All groups have nine places. Two members are followed by an open place, while five and seven
// both show five faces and then the item for more.
test.each([
  ['with an open place', 2, '1 2团长 空位'],
  ['that just fills a row', 5, '1 2团长 3 4 5 更多成员'],
  ['too large for one row', 7, '1 2团长 3 4 5 更多成员'],
])('a group %s shows its faces, and who has started it', (_, count, faces) => {
  const group = {
    sku_name: '',
    sku_image: '',
    pintuan_num: 9,
    pintuan_count: count,
    member_list: members(count),
  }
  const page = document.createElement('div')
  const app = createApp(GroupFaces, {
    ...pintuanKind.sharedFaces(group),
    leader: { member_id: 2, name: '团长' },
  })
  app.mount(page)
  const shown = [...page.querySelectorAll('li')].map((item) => {
    const picture = item.querySelector('img')
    return (picture?.alt || /(\d+)\.png/.exec(picture?.src ?? '')?.[1] || '') + item.textContent.trim()
  })
  app.unmount()
  expect(shown.join(' ')).toBe(faces)
})
