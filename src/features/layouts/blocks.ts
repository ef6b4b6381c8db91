import type { Component } from 'vue'
import type { DiyEntry, DiyLayout } from './contract'
import type * as content from './blocks/contentBlocks'

/** The props that a block can receive. */
export interface BlockProps {
  value: DiyEntry
  /** The whole layout, and the block's index in it. */
  diyData: DiyLayout
  position: number
  /** The customer's chosen store, or the one whose page this is. */
  storeId?: number | string
}

interface Block {
  /** Fetches the code when a layout first contains the block. */
  load: () => Promise<{ default: Component }>
  /** Hides the block while this add-on is off. */
  addon?: string
  /** The props it receives; only `value` unless given. */
  receives?: (keyof BlockProps)[]
}

const contentBlock = async (name: keyof typeof content) => ({
  default: (await import('./blocks/contentBlocks'))[name],
})

const promotionBlock = (addon: string): Block => ({
  load: () => import('./promotion/diy-promotion.vue'),
  addon,
})

/**
 * The blocks by `controller`; an unknown one shows nothing. Instances are reused when the layout changes, as on every
 * show of the home screen, so a block must compute or watch what it makes of `value`.
 */
export const blocks: Record<string, Block> = {
  Bargain: promotionBlock('bargain'),
  GraphicNav: { load: () => contentBlock('GraphicNav') },
  Groupbuy: promotionBlock('groupbuy'),
  HorzBlank: { load: () => contentBlock('HorzBlank') },
  HorzLine: { load: () => contentBlock('HorzLine') },
  ImageAds: { load: () => contentBlock('ImageAds'), receives: ['value', 'position'] },
  Notice: { load: () => contentBlock('Notice') },
  Pinfan: promotionBlock('pinfan'),
  Pintuan: promotionBlock('pintuan'),
  Presale: promotionBlock('presale'),
  RichText: { load: () => contentBlock('RichText') },
  RubikCube: { load: () => contentBlock('RubikCube') },
  Search: { load: () => contentBlock('Search') },
  Text: { load: () => contentBlock('Text') },
  TextNav: { load: () => contentBlock('TextNav') },
  Title: { load: () => contentBlock('Title') },
}
