import { config } from '@/services/config'
import { saveFile, type Download } from './files'

export const versionCode = window.appShell?.versionCode ?? config.versionCode

/**
 * Installs a downloaded package: true once the new version is there. A browser can't do that; it saves the file and
 * leaves the rest to the phone's own installer, which is false.
 */
export async function installPackage({ blob, name }: Download): Promise<boolean> {
  if (window.appShell) {
    await window.appShell.installPackage(blob)
    return true
  }
  const type = 'application/vnd.android.package-archive'
  saveFile(new Blob([blob], { type }), name.endsWith('.apk') ? name : `${name || 'app'}.apk`)
  return false
}

/** Starts the version that was just installed. */
export const restartApp = () => window.appShell?.restart()
