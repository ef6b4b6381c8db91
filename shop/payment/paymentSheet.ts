/**
 * Takes the place of a phone's payment service, and asks how the payment is to end. It runs in the browser, in a script
 * of its own, so it uses nothing from outside.
 */
export function installPaymentSheet() {
  const cancelled = { wxpay: 'requestPayment:fail cancel', alipay: '用户中途取消支付操作' }

  window.paymentService = {
    pay: (provider, orderInfo) =>
      new Promise((resolve, reject) => {
        const sheet = document.createElement('dialog')
        sheet.setAttribute('aria-label', '模拟支付')
        sheet.style.cssText =
          'width: 280px; padding: 20px; border: 0; border-radius: 12px; text-align: center'
        sheet.append('开发商城：这次支付的结果是')

        const offer = (text: string, choose: () => void) => {
          const button = document.createElement('button')
          button.className = 'button button--wide'
          button.style.marginTop = '12px'
          button.textContent = text
          button.onclick = () => {
            sheet.remove()
            choose()
          }
          sheet.append(button)
        }
        const cancel = () => reject(new Error(cancelled[provider]))
        const pay = async () => {
          // The order information is the address at which the shop takes the money.
          const { ok } = await fetch(String(orderInfo), { method: 'POST' })
          if (ok) resolve()
          else reject(new Error('订单已关闭'))
        }
        offer('成功', () => void pay().catch(reject))
        offer('取消', cancel)
        offer('失败', () => reject(new Error('银行卡余额不足')))

        sheet.oncancel = () => {
          sheet.remove()
          cancel()
        }
        document.body.append(sheet)
        sheet.showModal()
      }),
  }
}
