import { markRaw, shallowReactive, type Component } from 'vue'
import type { DiyLayout } from '@/contract/diyview'
import { blocks } from './blocks'

/** The components whose code has arrived, by their `controller`. */
export const loadedBlocks = shallowReactive(new Map<string, Component>())

async function loadBlock(controller: string) {
  if (loadedBlocks.has(controller) || !Object.hasOwn(blocks, controller)) return
  const module = await blocks[controller]?.load()
  if (module) loadedBlocks.set(controller, markRaw(module.default))
}

/**
 * Fetches the code that a layout needs, so that its blocks can appear together and in their places. Code that can't be
 * had now is asked for again with the next layout.
 */
export const loadBlocks = ({ value = [] }: DiyLayout) =>
  Promise.allSettled(value.map(({ controller }) => loadBlock(controller)))
