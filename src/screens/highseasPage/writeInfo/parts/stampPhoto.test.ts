/*
 * Runs stampPhoto against a fake drawing context that notes each text with its position, then
 * checks the texts, their order and the file's name. It also checks that the address stays on its
 * dark ground.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { usePictures } from '@tests/pictures'
import { stampPhoto } from './stampPhoto'

test('the photo of a visit shows the time, the day and the whole address, however long that is', async () => {
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2026-03-08T09:05:30') })
  onTestFinished(() => void vi.useRealTimers())
  usePictures(3000, 4000, 10)
  const texts: Record<string, { x: number; maxWidth?: number }> = {}
  /** Where the ground behind the text ends. */
  let end = 0
  const nothing = () => undefined
  const context = {
    scale: nothing,
    drawImage: nothing,
    fillRect: (x: number, _: number, width: number) => (end = x + width),
    beginPath: nothing,
    moveTo: nothing,
    arcTo: nothing,
    fill: nothing,
    fillText: (text: string, x: number, _: number, maxWidth?: number) => (texts[text] = { x, maxWidth }),
  }
  const getContext = vi.spyOn(HTMLCanvasElement.prototype, 'getContext')
  getContext.mockImplementation(() => Object.assign(Object.create(null), context))
  const address = '浙江省杭州市西湖区示例路 2 号示例大厦东座 1201 室'
  const photo = await stampPhoto(new File(['a'], 'a.jpg'), { address })
  expect(photo?.name).toBe('visit.jpg')
  expect(Object.keys(texts)).toEqual(['拜访时间', '09:05', '2026-03-08  星期日', address])
  // An address written without a maxWidth counts as endless here, so the check below fails for it.
  const { x = 0, maxWidth = Infinity } = texts[address] ?? {}
  // The ground runs from 120 for 260, so it ends at 380. The address starts at 150 and may take
  // 222, which ends at 372.
  expect(x + maxWidth).toBeLessThanOrEqual(end)
})
