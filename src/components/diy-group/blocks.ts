import type { Component } from 'vue'
import type { DiyEntry, DiyLayout } from '@/contract/diyview'
import type * as content from './contentBlocks'

/** All that a block can be given. */
export interface BlockProps {
  /** Its own entry, with its settings. */
  value: DiyEntry
  /** The layout it stands in, and its place there, counted from 0. */
  diyData: DiyLayout
  position: number
  /** The customer's chosen store, or the one whose page this is. */
  storeId?: number | string
}

export interface Block {
  /** Its code, fetched when a layout first names it. */
  load: () => Promise<{ default: Component }>
  /** The add-on that must be switched on. */
  addon?: string
  /** What the block gets as properties; only `value` unless said otherwise. */
  receives?: (keyof BlockProps)[]
}

const contentBlock = async (name: keyof typeof content) => ({
  default: (await import('./contentBlocks'))[name],
})

/**
 * The blocks by the `controller` of their entries. An entry without a line here shows nothing.
 *
 * A block keeps its instance when its layout is replaced, which happens on every show of the home screen: it just gets
 * a new `value`. So what it makes of its settings is computed or watched, never read once.
 */
export const blocks: Record<string, Block> = {
  GraphicNav: { load: () => contentBlock('GraphicNav') },
  HorzBlank: { load: () => contentBlock('HorzBlank') },
  HorzLine: { load: () => contentBlock('HorzLine') },
  ImageAds: { load: () => contentBlock('ImageAds'), receives: ['value', 'position'] },
  Notice: { load: () => contentBlock('Notice') },
  RichText: { load: () => contentBlock('RichText') },
  RubikCube: { load: () => contentBlock('RubikCube') },
  Search: { load: () => contentBlock('Search') },
  Text: { load: () => contentBlock('Text') },
  TextNav: { load: () => contentBlock('TextNav') },
  Title: { load: () => contentBlock('Title') },
}
