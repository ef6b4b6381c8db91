import { expect, onTestFinished, test } from 'vitest'
import { copyText } from './clipboard'

test.each([true, false])(
  'without the newer way, a text is copied by the older one, if that works: %s',
  async (works) => {
    const copied: (string | undefined)[] = []
    Object.assign(document, {
      execCommand() {
        const { activeElement, body } = document
        const area = body.querySelector('textarea')
        copied.push(area?.value.slice(area.selectionStart, area.selectionEnd))
        expect(activeElement?.closest('[inert]')).toBeNull()
        return works
      },
    })
    onTestFinished(() => void Reflect.deleteProperty(document, 'execCommand'))
    const text = '康宁大药房\n建国路 8 号'
    expect(await copyText(text)).toBe(works)
    expect(copied).toEqual([text])
    expect(document.querySelector('textarea')).toBeNull()
  },
)

test('a popup, which takes the focus back from anything outside it, lets its texts be copied', async () => {
  const popup = document.body.appendChild(document.createElement('div'))
  popup.role = 'dialog'
  popup.innerHTML = '<button>复制</button>'
  const places: (Element | null | undefined)[] = []
  Object.assign(document, {
    execCommand: () => places.push(document.querySelector('textarea')?.closest('[role=dialog]')) > 0,
  })
  onTestFinished(() => {
    popup.remove()
    Reflect.deleteProperty(document, 'execCommand')
  })
  popup.querySelector('button')?.focus()
  expect(await copyText('8017')).toBe(true)
  expect(places).toEqual([popup])
})

test('a text is also copied where the browser has the newer way, but refuses it', async () => {
  const writeText = () => Promise.reject(new DOMException('', 'NotAllowedError'))
  Object.defineProperty(navigator, 'clipboard', { configurable: true, value: { writeText } })
  let copied = ''
  Object.assign(document, {
    execCommand() {
      copied = document.querySelector('textarea')?.value ?? ''
      return true
    },
  })
  onTestFinished(() => {
    Reflect.deleteProperty(navigator, 'clipboard')
    Reflect.deleteProperty(document, 'execCommand')
  })
  expect([await copyText('8017'), copied]).toEqual([true, '8017'])
})
