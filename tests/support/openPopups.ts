import { popupStack } from '@/ui/popups/openPopup'

/** For unit tests. A popup that closes stays in the stack for a moment, also during the next test. */
export const openPopups = () => popupStack.filter(({ show }) => show)
