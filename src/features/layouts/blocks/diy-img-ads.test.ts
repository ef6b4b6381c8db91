/*
 * Checks the advert block by the inline shape of its pictures, by the pictures that it leaves out
 * and by the preview that a tap opens. `show` mounts it with settings read through the block's
 * schema, after stubbing the browser features that it asks for.
 */
import { expect, test, vi } from 'vitest'
import { mount } from '@tests/mount'
import { blockSettings } from '@/features/layouts/settings'
import { readAs } from '@/platform/json'
import { openPopups } from '@tests/openPopups'
import DiyImgAds from './diy-img-ads.vue'
import { usualRatio } from './swiperHeight'

function show(settings: object) {
  vi.stubGlobal('matchMedia', () => ({ matches: true }))
  vi.stubGlobal('CSS', { supports: () => true })
  return mount(DiyImgAds, { value: readAs(settings, blockSettings.ImageAds) })
}

/**
 * 690 / 230 gives the ratio 3.
 */
const flat = { imageUrl: 'upload/flat.png', imgWidth: 690, imgHeight: 230 }
/**
 * The size comes as strings here and must still be read as numbers: 690 / 460 gives 1.5.
 */
const tall = { imageUrl: 'upload/tall.png', imgWidth: '690', imgHeight: '460' }

test('adverts have the shape that the layout gives, and a carousel that of its tallest', () => {
  const list = [flat, tall]
  const shapes = [...show({ list }).querySelectorAll('img')].map(({ style }) => style.aspectRatio)
  expect(shapes).toEqual(['auto 3', 'auto 1.5'])
  const carousel = show({ list, selectedTemplate: 'carousel-posters' }).querySelector<HTMLElement>('section')
  // The smaller ratio belongs to the taller picture, so the height of the carousel is divided by
  // 1.5 and not by 3.
  expect(carousel?.style.height).toMatch(/ \/ 1\.5\)$/)
})

test.each([{ imgWidth: 690 }, { imgHeight: 230 }, {}])(
  'an advert of which the layout only knows %j has the usual shape',
  (size) => {
    // A ratio needs both sides, so one missing side has the same effect as two.
    const [picture] = show({ list: [{ imageUrl: 'upload/flat.png', ...size }] }).querySelectorAll('img')
    expect(picture?.style.aspectRatio).toBe(`auto ${usualRatio}`)
  },
)

test('of several adverts, the one that was tapped is enlarged', async () => {
  const link = { name: 'PREVIEW' }
  const pictures = show({ list: [flat, tall].map((picture) => ({ ...picture, link })) })
  // Index 1 is the tall picture, so a preview that opened with the first one would fail.
  pictures.querySelectorAll('button')[1]?.click()
  // The code of the preview may take long to load.
  await expect
    .poll(() => openPopups().at(-1)?.props, { timeout: 20_000 })
    .toMatchObject({ urls: [expect.stringMatching(/^http.*\/tall\.png$/)] })
})

test.each(['', 'carousel-posters'])(
  'a single advert as “%s” shows, and one without a picture takes no room',
  (template) => {
    const list = [{ imageUrl: '' }, flat]
    const pictures = show({ list, selectedTemplate: template }).querySelectorAll('img')
    expect([...pictures].map(({ src }) => src)).toEqual([expect.stringContaining('flat.png')])
  },
)
