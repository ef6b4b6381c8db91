import type { BoxSettings, DiyPicture } from '@/contract/diyBlocks'
import { isRecord } from '@/platform/json'
import { rpx } from '@/services/util/lengths'

/**
 * Reads settings from the page editor. Each gets the type it has in `usual`, and the usual value when it is missing or
 * malformed. In a list, the first item of `usual` is the example for all items.
 */
export function readSettings<Settings extends object>(given: unknown, usual: Settings): Settings {
  const settings = isRecord(given) ? given : {}
  const read = Object.entries(usual).map(([name, example]) => [name, readSetting(settings[name], example)])
  // Each field now has the type of its example, which the compiler can't see.
  return Object.fromEntries(read) as Settings
}

function readSetting(given: unknown, example: unknown): unknown {
  if (Array.isArray(example)) {
    const [item] = example as object[]
    return Array.isArray(given) && item ? given.filter(isRecord).map((one) => readSettings(one, item)) : []
  }
  if (isRecord(example)) return readSettings(given, example)
  const text = typeof given === 'number' ? String(given) : given
  if (typeof text !== 'string') return example
  if (typeof example !== 'number') return text
  return text.trim() && Number.isFinite(Number(text)) ? Number(text) : example
}

export const noBox: BoxSettings = { marginTop: 0, backgroundColor: '' }
export const noLink = { name: '', wap_url: '', appid: '', page: '', mobile: '' }
export const noPicture: DiyPicture = { imageUrl: '', imgWidth: 0, imgHeight: 0, title: '', link: noLink }

/** A length from a layout, in points. */
export const points = (length: number) => rpx(2 * length)

export const boxStyle = ({ marginTop, backgroundColor }: BoxSettings) => ({
  marginTop: points(marginTop),
  backgroundColor,
})

/** A text without a colour is hidden. */
export const textColour = (colour: string) => colour || 'transparent'

/** Width divided by height; absent when the layout has no size. */
export const ratioOf = ({ imgWidth, imgHeight }: DiyPicture) =>
  imgWidth > 0 && imgHeight > 0 ? imgWidth / imgHeight : undefined
