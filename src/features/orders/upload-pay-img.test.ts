/*
 * Mounts the component with two stored proofs and removes them in turn, reading back after each
 * step which pictures are left and what the wide button says.
 */
import { nextTick } from 'vue'
import { expect, test } from 'vitest'
import { mount } from '@tests/mount'
import UploadPayImg from './upload-pay-img.vue'

test('a customer sees all proofs of a payment, and can remove one after the other', async () => {
  const page = mount(UploadPayImg, { order: { order_id: 7, voucher_img: 'a.png,b.png' } })
  const shown = () => {
    const send = page.querySelector('.button--wide')
    const names = [...page.querySelectorAll('img')].map(({ src }) => src.split('/').at(-1))
    return [...names, send?.textContent.trim(), send?.classList.contains('button--primary')]
  }
  // The label ends in the position, not in a fixed number: once a.png is gone, b.png is found
  // under 1.
  async function remove() {
    const buttons = [...page.querySelectorAll('button')]
    buttons.find(({ ariaLabel }) => ariaLabel === '删除支付凭证1')?.click()
    // Vue updates the page only by the next tick.
    await nextTick()
  }
  expect(shown()).toEqual(['a.png', 'b.png', '提交', true])
  await remove()
  expect(shown()).toEqual(['b.png', '提交', true])
  await remove()
  expect(shown()).toEqual(['暂无提交', false])
})
