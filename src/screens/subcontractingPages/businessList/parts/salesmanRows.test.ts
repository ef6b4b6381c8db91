/*
 * Joins label and value of each row: level 1 names no superior, level 3 counts nobody below, and
 * `alone` replaces a missing name.
 */
import { expect, test } from 'vitest'
import { rankRows } from './salesmanRows'

test.each([
  [1, '', ['下级业务员：2']],
  [2, '何淑婷', ['上级：何淑婷', '下级业务员：2']],
  [3, '赵明远', ['上级：赵明远']],
  [3, '', ['上级：暂无上级']],
])('a salesman of level %i under “%s” has the rows %s', (level, parent_salesman_name, expected) => {
  const rows = rankRows({ level, parent_salesman_name, next_salesman_count: 2 }, '暂无上级')
  expect(rows.map(({ label, value }) => `${label}${value}`)).toEqual(expected)
})
