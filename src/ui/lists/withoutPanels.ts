import type { VNode } from 'vue'

/** Vant's tabs name a panel each, also where they choose what a list below them shows and have none. */
function nameNone({ el }: VNode) {
  if (!(el instanceof Element)) return
  for (const tab of el.querySelectorAll('[aria-controls]')) tab.removeAttribute('aria-controls')
}

/** For tabs without panels: `<Tabs v-bind="withoutPanels">`. */
export const withoutPanels = { onVnodeMounted: nameNone, onVnodeUpdated: nameNone }
