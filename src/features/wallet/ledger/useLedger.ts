import { computed, ref, watch } from 'vue'
import { readAs } from '@/platform/json'
import { useScreen } from '@/platform/screens'
import { request } from '@/services/request'
import { usePagedList, type PagedList } from '@/ui/lists/usePagedList'
import { useLoad } from '@/ui/states/useLoad'
import { accountPage, accountSources, type AccountRecord } from '../contract'
import type { Ledger } from './ledgers'

const allSources = { value: '0', label: '全部' }

/** The records of a ledger, narrowed by source and month, or at first by what the screen was opened for. */
export function useLedger({ accounts }: Ledger) {
  const { from_type: source, related_id, group_id } = useScreen().query
  const from_type = ref(source || allSources.value)
  const date = ref('')
  /** The id of the business record that the screen was opened for. Requests include it until the first page has loaded. */
  let related = Number(related_id ?? group_id) || 0

  const list: PagedList<AccountRecord> = usePagedList(accountPage, {
    fields() {
      if (list.page) related = 0
      return {
        account_type: accounts.join(','),
        from_type: from_type.value,
        date: date.value,
        related_id: related,
      }
    },
    later: { related_id: 0 },
  })
  watch([from_type, date], () => list.refresh())

  const known = useLoad(
    async () => {
      const reply = await request(accountSources)
      // A source that changes both parts of the balance is a single choice.
      return {
        ...reply,
        data: Object.fromEntries(accounts.flatMap((account) => Object.entries(reply[account]))),
      }
    },
    { once: true },
  )
  const sources = computed(() => [
    allSources,
    ...Object.entries(known.data ?? {}).map(([value, kind]) => ({
      value,
      label: readAs(kind, { type_name: '' }).type_name,
    })),
  ])

  return { list, sources, from_type, date }
}
