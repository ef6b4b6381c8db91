import { expect, it, vi } from 'vitest'
import { permissionTips } from './permissionTips'

const { showModal } = vi.hoisted(() => ({ showModal: vi.fn() }))
vi.mock('./dialogs', () => ({ showModal }))

const camera = 'android.permission.CAMERA'

it('asks nothing in a browser', async () => {
  expect(await permissionTips.showAuthTipModal(camera)).toBe(true)
  await permissionTips.showManualAuth(camera)
  expect(showModal).not.toHaveBeenCalled()
})

it('explains a missing permission on Android, and leads to the settings after a refusal', async () => {
  const openSettings = vi.fn()
  const isGranted = vi.fn().mockResolvedValueOnce(true).mockResolvedValue(false)
  const permissions = { isGranted, openSettings }
  window.appShell = { versionCode: 1, installPackage: vi.fn(), restart: vi.fn(), permissions }
  showModal.mockResolvedValue(false)

  expect(await permissionTips.showAuthTipModal(camera)).toBe(true)
  expect(showModal).not.toHaveBeenCalled()
  expect(await permissionTips.showAuthTipModal(camera)).toBe(false)
  await permissionTips.showManualAuth(camera)
  expect(openSettings).not.toHaveBeenCalled()

  showModal.mockResolvedValue(true)
  await permissionTips.showManualAuth(camera)
  expect(openSettings).toHaveBeenCalledOnce()
})
