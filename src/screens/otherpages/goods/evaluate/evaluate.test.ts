import { expect, test } from 'vitest'
import { openScreen } from '@tests/openScreen'
import Evaluate from './evaluate.vue'

test('a customer reads all evaluations of the goods, the good ones, and all again', async () => {
  const { tap, sentTo, shows } = openScreen(Evaluate, '/otherpages/goods/evaluate/evaluate?goods_id=7', {
    getgoodsevaluate: { total: 12, haoping: 9 },
    'goodsevaluate/page': { count: 1, list: [{ content: '效期新', scores: 5 }] },
  })
  const asked = () =>
    sentTo('goodsevaluate/page').map(({ goods_id, explain_type }) => `${goods_id}:${explain_type}`)
  await shows('效期新')
  await tap('好评(9)')
  await expect.poll(asked).toEqual(['7:', '7:1'])
  await tap('全部(12)')
  await expect.poll(asked).toEqual(['7:', '7:1', '7:'])
})
