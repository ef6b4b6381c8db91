import type { Component } from 'vue'

/**
 * Each screen's file is at its address; `parts` folders hold what only one screen uses. The home screen is missing: it comes
 * in one file with the app, because most visits begin there.
 */
export const screenFiles = import.meta.glob<Component>(
  [
    '../screens/*/*/*.vue',
    '../screens/*/*/*/*.vue',
    '!../screens/**/parts/**',
    '!../screens/pages/index/index/index.vue',
  ],
  { import: 'default' },
)
