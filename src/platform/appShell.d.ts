import type { Permission } from './permissionTips'

/** The interface of a native shell around the app. A plain browser has none. */
interface AppShell {
  versionCode: number
  /** Rejects when the installation fails. */
  installPackage: (file: Blob) => Promise<void>
  restart: () => void
  /** Logs in to WeChat and resolves with a one-time code. Absent on a phone without it. */
  wechatCode?: () => Promise<string>
  /** Android only. */
  permissions?: {
    isGranted: (permission: Permission) => Promise<boolean>
    /** Opens the app's permissions in the system settings. */
    openSettings: () => void
  }
}

declare global {
  interface Window {
    appShell?: AppShell
  }
}
