import { nextTick } from 'vue'
import { expect, test } from 'vitest'
import { mount } from '@/platform/mount'
import GoodsDocuments from './GoodsDocuments.vue'

test.each([
  ['待付款', '暂无其他功能'],
  ['待发货', '下载产品资料下载检验报告'],
  ['已发货', '下载产品资料下载检验报告'],
  ['已收货', '下载产品资料下载检验报告'],
  ['已完成', '下载产品资料下载检验报告'],
  ['已关闭', '暂无其他功能'],
])('an order that is "%s" offers: %s', async (status, offered) => {
  const page = mount(GoodsDocuments, { goodsId: 3, status })
  page.querySelector('button')?.click()
  await nextTick()
  expect(page.querySelector('.more-features__content')?.textContent).toBe(offered)
})
