/*
 * Mounts GoodsDocuments with the status of an order, opens its menu with the first button, and
 * checks what the menu offers and where each entry leads.
 */
import { nextTick } from 'vue'
import { expect, onTestFinished, test } from 'vitest'
import { mount } from '@tests/mount'
import { relaunch, topScreen } from '@/platform/screens'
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
  // Vue updates the page after the click handler has run, so the menu can't be read before this.
  await nextTick()
  expect(page.querySelector('.more-features__content')?.textContent).toBe(offered)
})

test.each([
  ['下载产品资料', '1'],
  ['下载检验报告', '2'],
])('"%s" opens these documents of the goods', async (title, name) => {
  // The screen that the tap opens would otherwise stay on top for later tests.
  onTestFinished(() => relaunch({ path: '/', query: {} }))
  const page = mount(GoodsDocuments, { goodsId: 3, status: '已完成' })
  page.querySelector('button')?.click()
  await nextTick()
  const buttons = [...page.querySelectorAll('button')]
  buttons.find(({ textContent }) => textContent === title)?.click()
  expect(topScreen.value.query).toEqual({ name, goodsId: '3' })
})
