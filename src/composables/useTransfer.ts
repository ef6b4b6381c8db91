import { onScopeDispose, reactive } from 'vue'
import type { OnProgress } from '@/platform/files'

/** A file on its way, and how far it has come. It is given up when the component that follows it is closed. */
export function useTransfer() {
  const transfer = reactive({ running: false, progress: 0, progressText: '' })
  const closing = new AbortController()
  onScopeDispose(() => closing.abort())

  async function follow<Result>(
    text: string,
    send: (options: { onProgress: OnProgress; signal: AbortSignal }) => Promise<Result>,
    /** Shown once everything is sent and only the answer is missing. */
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
