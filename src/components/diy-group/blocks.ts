import type { Component } from 'vue'
import type { DiyEntry, DiyLayout } from '@/contract/diyview'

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

/**
 * The blocks by the `controller` of their entries. An entry without a line here shows nothing.
 *
 * A block keeps its instance when its layout is replaced, which happens on every show of the home screen: it just gets
 * a new `value`. So what it makes of its settings is computed or watched, never read once.
 */
export const blocks: Record<string, Block> = {
  GraphicNav: { load: () => import('../diy-graphic-nav/diy-graphic-nav.vue') },
  HorzBlank: { load: () => import('../diy-horz-blank/diy-horz-blank.vue') },
  HorzLine: { load: () => import('../diy-horz-line/diy-horz-line.vue') },
  ImageAds: { load: () => import('../diy-img-ads/diy-img-ads.vue') },
  Notice: { load: () => import('../diy-notice/diy-notice.vue') },
  RichText: { load: () => import('../diy-rich-text/diy-rich-text.vue') },
  RubikCube: { load: () => import('../diy-rubik-cube/diy-rubik-cube.vue') },
  Search: { load: () => import('../diy-search/diy-search.vue') },
  Text: { load: () => import('../diy-text/diy-text.vue') },
  TextNav: { load: () => import('../diy-text-nav/diy-text-nav.vue') },
  Title: { load: () => import('../diy-title/diy-title.vue') },
}
