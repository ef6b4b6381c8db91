import { onBeforeUnmount, ref } from 'vue'
import { downloadFile, type Download } from '@/platform/files'

/** Fetches the app's new package. The download ends with the dialog that began it. */
export function usePackageDownload() {
  const downloading = ref(false)
  const progress = ref(0)
  let task = new AbortController()
  onBeforeUnmount(() => task.abort())

  /** Rejects when the package can't be had. */
  async function download(address: string): Promise<Download> {
    task = new AbortController()
    progress.value = 0
    downloading.value = true
    try {
      const file = await downloadFile(address, {
        signal: task.signal,
        onProgress: (percent) => {
          progress.value = percent
        },
      })
      if (file.status !== 200) throw new Error(`HTTP ${file.status}`)
      return file
    } finally {
      downloading.value = false
    }
  }

  return { downloading, progress, download, isAborted: () => task.signal.aborted }
}
