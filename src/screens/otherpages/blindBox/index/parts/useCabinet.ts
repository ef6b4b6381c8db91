import { computed, ref, shallowRef } from 'vue'
import { blindBoxPage, type BlindBoxCell } from '@/features/games/blindBox/contract'
import { showToast } from '@/platform/dialogs'
import { onShow } from '@/platform/screens'
import { refused, request } from '@/services/request'
import { useAction } from '@/ui/form/useAction'

/**
 * The boxes of an activity, in groups that the customer looks through, and the one that he has chosen. Of one that
 * `isUnknown` he has been told already.
 */
export function useCabinet(blindbox_id: number, isUnknown: () => boolean) {
  const groups = shallowRef<BlindBoxCell[][]>([])
  const pages = ref(0)
  const shown = ref(0)
  const chosen = ref<BlindBoxCell>()

  /** Loads a group. The choice ends when its box has been sold. */
  async function loadGroup(index: number) {
    const reply = await request(blindBoxPage, { blindbox_id, page: index + 1 })
    if (isUnknown() || refused(reply)) return false
    pages.value = reply.data.page_count
    if (!reply.data.list.length && index) return false
    groups.value = Object.assign([...groups.value], { [index]: reply.data.list })
    if (reply.data.list.some(({ id, status }) => id === chosen.value?.id && status !== 0)) {
      chosen.value = undefined
    }
    return true
  }

  const { run: changeGroup, busy } = useAction(async () => {
    chosen.value = undefined
    const loaded = groups.value.length
    if (!loaded || loaded < pages.value) {
      if (await loadGroup(loaded)) shown.value = loaded
    } else if (pages.value > 1) shown.value = (shown.value + 1) % loaded
    else showToast({ title: pages.value === 1 ? '没有更多盒子可换了哦~' : '盲盒已售空，等待商家补货' })
  })

  function checked(box: BlindBoxCell) {
    if (chosen.value?.id === box.id) chosen.value = undefined
    else if (box.status === 0) chosen.value = box
    else showToast({ title: '该盲盒已出售' })
  }

  /** Loads the shown group again, in which a box may have been sold. */
  const encapsulation = () => loadGroup(shown.value)
  // The customer may come back from paying.
  onShow(() => void encapsulation())

  return {
    boxes: computed(() => groups.value[shown.value] ?? []),
    shown,
    chosen,
    busy,
    changeGroup,
    checked,
    encapsulation,
  }
}
