import { config } from '@/services/config'
import { saveFile, type Download } from '@/platform/files'

export const versionCode = window.appShell?.versionCode ?? config.versionCode

/** Installs a downloaded package. False in a browser, which can only save it for the phone's installer. */
export async function installPackage({ blob, name }: Download): Promise<boolean> {
  if (window.appShell) {
    await window.appShell.installPackage(blob)
    return true
  }
  const type = 'application/vnd.android.package-archive'
  saveFile(new Blob([blob], { type }), name.endsWith('.apk') ? name : `${name || 'app'}.apk`)
  return false
}

export const restartApp = () => window.appShell?.restart()
