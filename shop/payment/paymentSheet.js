/** Takes the place of a phone's payment service, and asks how the payment should end. Runs in the browser. */
const cancelled = { wxpay: 'requestPayment:fail cancel', alipay: '用户中途取消支付操作' }

/** The order information is the address at which the shop takes the money. A provider refuses what is meant for another. */
async function takeMoney(provider, orderInfo) {
  if (orderInfo.includes('pay_type=alipay') !== (provider === 'alipay')) throw new Error('订单信息有误')
  const { ok } = await fetch(orderInfo, { method: 'POST' })
  if (!ok) throw new Error('订单已关闭')
}

function chooseEnd() {
  return new Promise((resolve) => {
    const sheet = document.createElement('dialog')
    sheet.setAttribute('aria-label', '模拟支付')
    sheet.style.cssText = 'width: 280px; padding: 20px; border: 0; border-radius: 12px; text-align: center'
    sheet.append('开发商城：这次支付的结果是')
    for (const end of ['成功', '取消', '失败', '未知']) {
      const button = document.createElement('button')
      button.className = 'button button--wide'
      button.style.marginTop = '12px'
      button.textContent = end
      button.onclick = () => sheet.close(end)
      sheet.append(button)
    }
    sheet.onclose = () => {
      sheet.remove()
      resolve(sheet.returnValue || '取消')
    }
    document.body.append(sheet)
    sheet.showModal()
  })
}

window.paymentService = {
  async pay(provider, orderInfo) {
    const end = await chooseEnd()
    if (end === '取消') throw new Error(cancelled[provider])
    if (end === '失败') throw new Error('银行卡余额不足')
    if (end === '未知') throw new Error('支付结果未知（有可能已经支付成功）')
    await takeMoney(provider, orderInfo)
  },
}
