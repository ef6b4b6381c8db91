import { onScopeDispose, reactive } from 'vue'
import type { OnProgress } from '@/platform/files'

/** Tracks the progress of an upload or download, and aborts it when the component is unmounted. */
export function useTransfer() {
  const transfer = reactive({ running: false, progress: 0, progressText: '' })
  const closing = new AbortController()
  onScopeDispose(() => closing.abort())

  async function follow<Result>(
    text: string,
    send: (options: { onProgress: OnProgress; signal: AbortSignal }) => Promise<Result>,
    /** Replaces `text` at 100 %, while the shop's answer is pending. */
    sentText = text,
  ): Promise<Result> {
    Object.assign(transfer, { running: true, progress: 0, progressText: text })
    const onProgress = (percent: number) => {
      transfer.progress = percent
      if (percent === 100) transfer.progressText = sentText
    }
    try {
      return await send({ onProgress, signal: closing.signal })
    } finally {
      transfer.running = false
    }
  }

  return { transfer, follow, closed: () => closing.signal.aborted }
}
