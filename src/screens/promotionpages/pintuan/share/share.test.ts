import { expect, test } from 'vitest'
import { topScreen } from '@/platform/screens'
import { appState } from '@/services/appState'
import { openScreen } from '../../../../../tests/support/openScreen'
import Share from './share.vue'

test('any member of a group can invite friends, in the member’s own name', async () => {
  appState.setAddonIsexit({ pintuan: 1 })
  const { shows } = openScreen(Share, '/promotionpages/pintuan/share/share?id=5', {
    '/api/member/id': { code: 0, data: 104 },
    'order/detail': {
      sku_name: '枸杞子 250g',
      pintuan_num: 5,
      pintuan_count: 2,
      member_list: [{ member_id: 101 }, { member_id: 104 }],
      head_id: 101,
      group_id: 9,
      pintuan_id: 7,
      group_end_time: Date.now() / 1000 + 3600,
    },
  })
  await shows('还差3人成团')
  const path = '/promotionpages/pintuan/order/order?pintuan_id=7&group_id=9&source_member=104'
  const title = '还差3人拼团成功，枸杞子 250g'
  await expect.poll(() => topScreen.value.share?.()).toMatchObject({ title, path })
})
