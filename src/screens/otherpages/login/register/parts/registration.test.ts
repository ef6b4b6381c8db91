import { expect, test } from 'vitest'
import { namedSalesman } from './registration'

const linxiao = { salesman_id: 15, username: 'linxiao', nickname: '林晓' }
const another = { salesman_id: 16, username: 'linxiao2', nickname: '林晓' }

test.each([
  ['林晓', [linxiao], linxiao],
  ['linxiao', [linxiao, another], linxiao],
  ['林晓', [linxiao, another], undefined],
  ['林', [linxiao], undefined],
  ['13800000015', [linxiao], linxiao],
  ['13800000015', [linxiao, another], undefined],
])('"%s" among %j names a salesman only if there is no doubt', (key, found, salesman) => {
  expect(namedSalesman(key, found)).toBe(salesman)
})
