import type { VNode } from 'vue'

/** Each of Vant's tabs refers to a panel, even when there is none because the tabs only choose what a list below them shows. */
function nameNone({ el }: VNode) {
  if (!(el instanceof Element)) return
  for (const tab of el.querySelectorAll('[aria-controls]')) tab.removeAttribute('aria-controls')
}

/** For tabs without panels: `<Tabs v-bind="withoutPanels">`. */
export const withoutPanels = { onVnodeMounted: nameNone, onVnodeUpdated: nameNone }
