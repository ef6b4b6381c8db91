import type { Permission } from './permissionTips'

/** What a native shell around the app does for it. A plain browser has none. */
interface AppShell {
  versionCode: number
  /** Rejects when the phone refuses the package. */
  installPackage: (file: Blob) => Promise<void>
  restart: () => void
  /** Only on Android, which keeps some of the phone from an app until its user has agreed. */
  permissions?: {
    isGranted: (permission: Permission) => Promise<boolean>
    /** Opens the system's page with the permissions of this app. */
    openSettings: () => void
  }
}

declare global {
  interface Window {
    appShell?: AppShell
  }
}
