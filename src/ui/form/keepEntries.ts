import { onScopeDispose, watch } from 'vue'
import { useScreen } from '@/platform/screens'
import { keptForDays } from '@/platform/storage'
import { customerTime, loginTime } from '@/services/session'

/**
 * Keeps what the user enters on this screen until he leaves it: phones end the browser while its user takes a photo. Returns what
 * he had entered before that. Neither another login finds it, nor another customer of a salesman.
 */
export function keepEntries<Entries extends object>(name: string, read: () => Entries): Entries | undefined {
  const kept = keptForDays([name, useScreen().id, loginTime(), customerTime()].join('-'), read())
  watch(read, kept.set, { deep: true })
  onScopeDispose(kept.remove)
  return kept.get()
}
