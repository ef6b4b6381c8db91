/*
 * Builds the plain data that shop layouts consist of. `heading`, `caption` and `promotion` go
 * through `block`, which joins a controller name to its settings, while `link`, `goodsList` and
 * `advert` make values to put into such settings. `page` comes last and wraps the finished entries
 * in the global look.
 */
import { noGlobal, type DiyEntry, type DiyLayout } from '../../src/features/layouts/contract.ts'
import type { BlockSettings } from '../../src/features/layouts/settings.ts'
import type { DiyLink } from '../../src/services/link.ts'

/**
 * The controller name picks the type of the settings, so a setting of another block does not
 * compile. Settings left out are simply absent from the entry.
 */
export const block = <Controller extends keyof BlockSettings>(
  controller: Controller,
  settings: Partial<BlockSettings[Controller]>,
): DiyEntry => ({ controller, ...settings })

export const link = (name: string, wap_url: string): DiyLink => ({ name, wap_url })

/**
 * The words are encoded because a character such as & would otherwise end the keyword early.
 */
export const goodsList = (words: string) =>
  link(words, `/pages/goods/list/list?keyword=${encodeURIComponent(words)}`)

/** The file name says what is drawn on the advert. */
export const advert = (words: string, to: DiyLink, width = 710, height = 300) => ({
  imageUrl: `upload/advert/${width}x${height}/${words}.jpg`,
  imgWidth: width,
  imgHeight: height,
  title: words.replace('_', '，'),
  link: to,
})

/**
 * Without an address, the entry leads to a goods search for its own title.
 */
export const navigation = (title: string, wap_url?: string) => ({
  title,
  imageUrl: `upload/entry/${title}.png`,
  link: wap_url ? link(title, wap_url) : goodsList(title),
})

export const heading = (title: string, more: DiyLink) =>
  block('Title', {
    title,
    textColor: '#1f2329',
    marginTop: 4,
    rightText: '更多',
    rightLink: more,
  })

/** A heading without controls beside it. */
export const caption = (title: string) =>
  block('Text', { textColor: '#1f2329', fontSize: 16, marginTop: 8, list: [{ title, link: {} }] })

type Promotion = 'Bargain' | 'Groupbuy' | 'Pinfan' | 'Pintuan' | 'Presale'

/**
 * The caller's settings are spread last and replace the defaults whole: a `list` passed in takes
 * the place of all three styles.
 */
export const promotion = (
  controller: Promotion,
  title: string,
  settings: Partial<BlockSettings[Promotion]> = {},
) =>
  block(controller, {
    backgroundColor: '#ffffff',
    marginTop: 6,
    goodsCount: 6,
    style: 1,
    changeType: 1,
    list: [1, 2, 3].map((style) => ({ style, imageUrl: '', title })),
    ...settings,
  })

/** A page with the shop's usual look. */
export const page = (title: string, value: DiyEntry[]): DiyLayout => ({
  global: { ...noGlobal, title, bgColor: '#f4f6f9', topNavColor: '#1264c8', textNavColor: '#ffffff' },
  value,
})
