import { expect, test } from 'vitest'
import { phoneText, placeText, visitRows } from './texts'

test.each([
  ['浙江省-杭州市-西湖区', '浙江省 杭州市 西湖区'],
  ['浙江省--', '浙江省'],
  ['', '暂无'],
])('the place "%s" is shown as "%s"', (names, text) => {
  expect(placeText(names)).toBe(text)
})

test.each([
  ['13800000123', true, '13800000123'],
  ['', true, '暂无'],
  ['13800000123', false, '***********'],
  // Even that a number is missing is only for the salesman who has reserved the customer.
  ['', false, '***********'],
])('of the phone number "%s", a salesman who may see it (%s) sees "%s"', (mobile, isShown, text) => {
  expect(phoneText(mobile, isShown)).toBe(text)
})

const time = '2026-12-01 09:05:00'

test.each([
  ['电话拜访', '上门拜访', time, '示例路 2 号', ['电话拜访/上门拜访', time, '示例路 2 号']],
  [' ', '上门拜访', time, '', ['上门拜访', time, '暂无']],
  ['', '', '', undefined, []],
])('a visit by "%s" and "%s" at "%s" in "%s"', (phone, door, visit_time, place, texts) => {
  const visit = { visit_phone_name: phone, visit_door_name: door, visit_time, visit_images: '' }
  expect(visitRows(visit, place).map(({ value }) => value)).toEqual(texts)
})
