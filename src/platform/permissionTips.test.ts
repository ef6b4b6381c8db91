/*
 * Follows the permission dialogs in a browser, where none may open, and in a native shell that is
 * put on `window`. A dialog's promise stays pending until it is answered, so the tests start the
 * call, answer, and only then await it.
 */
import { afterEach, expect, it, vi } from 'vitest'
import { modals } from './dialogs/dialogs'
import { permissionTips } from './permissionTips'

const camera = 'android.permission.CAMERA'

afterEach(() => delete window.appShell)

/** Answers the dialog as soon as it is open. */
async function answer(confirmed: boolean) {
  // The dialog opens only after the shell has been asked about the permission, so it isn't there
  // at once.
  await vi.waitFor(() => expect(modals).toHaveLength(1))
  modals[0]?.answer(confirmed)
}

it('asks nothing in a browser', async () => {
  expect(await permissionTips.showAuthTipModal(camera)).toBe(true)
  await permissionTips.showManualAuth(camera)
  expect(modals).toHaveLength(0)
})

it('explains a missing permission on Android, and leads to the settings after a refusal', async () => {
  const openSettings = vi.fn()
  // Granted at the first check and missing at every later one.
  const isGranted = vi.fn().mockResolvedValueOnce(true).mockResolvedValue(false)
  const permissions = { isGranted, openSettings }
  window.appShell = { versionCode: 1, installPackage: vi.fn(), restart: vi.fn(), permissions }
  expect(await permissionTips.showAuthTipModal(camera)).toBe(true)

  const explained = permissionTips.showAuthTipModal(camera)
  await answer(false)
  expect(await explained).toBe(false)

  // Declining comes first, so the check in the second round shows that it left the settings
  // closed.
  for (const confirmed of [false, true]) {
    expect(openSettings).not.toHaveBeenCalled()
    const asked = permissionTips.showManualAuth(camera)
    await answer(confirmed)
    await asked
  }
  expect(openSettings).toHaveBeenCalledOnce()
})
