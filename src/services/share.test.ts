import { expect, onTestFinished, test, vi } from 'vitest'
import { notice } from '@/platform/dialogs/dialogs'
import { share } from './share'

test.each([
  ['chosen somebody', () => Promise.resolve()],
  ['closed it', () => Promise.reject(new DOMException('', 'AbortError'))],
])(
  'the phone’s share sheet gets the whole link, and nothing follows once the user has %s',
  async (_, end) => {
    const open = vi.fn(end)
    Object.assign(navigator, { canShare: () => true, share: open })
    onTestFinished(() => {
      for (const name of ['canShare', 'share']) Reflect.deleteProperty(navigator, name)
    })
    notice.title = ''
    await share({ title: '感冒灵颗粒', path: '/pages/goods/detail/detail?sku_id=3&source_member=101' })
    const url = `${location.origin}/pages/goods/detail/detail?sku_id=3&source_member=101`
    expect(open).toHaveBeenCalledExactlyOnceWith({ title: '感冒灵颗粒', url })
    expect(notice.title).toBe('')
  },
)
