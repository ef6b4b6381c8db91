import { expect, vi } from 'vitest'
import { topScreen } from '@/platform/screens'
import { returnRoute } from '@/services/navigation'
import { popupStack } from '@/ui/popups/openPopup'

/** For unit tests. Agrees to log in, as the app asks next. Returns the address to which the login will lead. */
export async function acceptLogin() {
  const prompt = await vi.waitUntil(() => popupStack.find(({ show }) => show), { timeout: 10_000 })
  prompt.close(true)
  await expect.poll(() => topScreen.value.path).toBe('/otherpages/login/login/login')
  return returnRoute(topScreen.value.query.back)
}
