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
