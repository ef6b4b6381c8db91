import type { InjectionKey } from 'vue'

/** Loads the rows of the surrounding list again, for a row that has found out that they are outdated. */
export const reloadRows: InjectionKey<() => void> = Symbol('reloadRows')
