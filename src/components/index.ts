import type { App } from 'vue'

/** The components that any screen may place without importing them. */
export function registerComponents(_app: App) {}
