import { markRaw, shallowReactive, type Component } from 'vue'
import type { DiyLayout } from './contract'
import { blocks } from './blocks'

/** Loaded components by `controller`. */
export const loadedBlocks = shallowReactive(new Map<string, Component>())

async function loadBlock(controller: string) {
  if (loadedBlocks.has(controller) || !Object.hasOwn(blocks, controller)) return
  const module = await blocks[controller]?.load()
  if (module) loadedBlocks.set(controller, markRaw(module.default))
}

/**
 * Fetches the code for a layout, so that its blocks appear together. What fails is tried again with the next layout.
 */
export const loadBlocks = ({ value = [] }: DiyLayout) =>
  Promise.allSettled(value.map(({ controller }) => loadBlock(controller)))
