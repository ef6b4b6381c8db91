/*
 * Checks which link share hands over and what the user reads afterwards, with the browser's share
 * sheet and clipboard replaced through supply. Toasts are read from notice, which both tests
 * share.
 */
import { expect, test, vi } from 'vitest'
import { supply } from '@tests/supply'
import { notice } from '@/platform/dialogs/dialogs'
import { share } from './share'

test.each([
  ['chosen somebody', () => Promise.resolve()],
  ['closed it', () => Promise.reject(new DOMException('', 'AbortError'))],
])(
  'the phone’s share sheet gets the whole link, and nothing follows once the user has %s',
  async (_, end) => {
    const open = vi.fn(end)
    supply(navigator, { canShare: () => true, share: open })
    // Emptied first, so that a toast from a fallback to copying would show up below. A closed
    // sheet rejects with AbortError, which must not count as a missing sheet.
    notice.title = ''
    await share({ title: '感冒灵颗粒', path: '/pages/goods/detail/detail?sku_id=3&source_member=101' })
    const url = `${location.origin}/pages/goods/detail/detail?sku_id=3&source_member=101`
    expect(open).toHaveBeenCalledExactlyOnceWith({ title: '感冒灵颗粒', url })
    expect(notice.title).toBe('')
  },
)

test.each([
  [true, '链接已复制'],
  [false, '复制失败'],
])(
  'without a share sheet, the link is copied, and the user reads whether that has worked: %s',
  async (works, text) => {
    const writeText = vi.fn(() => (works ? Promise.resolve() : Promise.reject(new DOMException())))
    supply(navigator, { clipboard: { writeText } })
    // The older way.
    supply(document, { execCommand: () => false })
    // Messaging apps end a link at a blank.
    await share({ title: '感冒灵颗粒', path: 'pages/goods/list/list?sku_id=3&keyword=D3 片' })
    // The path came without a leading slash and gets one here; the blank becomes %20 and 片 its
    // three UTF-8 bytes.
    const link = `${location.origin}/pages/goods/list/list?sku_id=3&keyword=D3%20%E7%89%87`
    expect(writeText).toHaveBeenCalledExactlyOnceWith(link)
    expect(notice.title).toBe(text)
  },
)
