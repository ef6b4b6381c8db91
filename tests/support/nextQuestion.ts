import { vi } from 'vitest'
import { modals } from '@/platform/dialogs/dialogs'

/** For unit tests. Waits until the app asks the user something. */
export const nextQuestion = () => vi.waitUntil(() => modals.at(-1), { timeout: 10_000 })
