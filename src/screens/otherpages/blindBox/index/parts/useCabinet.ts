import { computed, ref, watch } from 'vue'
import { blindBoxPage, type BlindBoxCell } from '@/features/games/blindBox/contract'
import { lastNumberFor } from '@/features/payment/tradeNumber'
import { showToast } from '@/platform/dialogs'
import { request } from '@/services/request'
import { useAction } from '@/ui/form/useAction'
import { useLoad } from '@/ui/states/useLoad'

/** The boxes of an activity, which the customer looks through in groups, and the chosen box. */
export function useCabinet(blindbox_id: number) {
  const shown = ref(0)
  /** The group that is asked for. */
  let wanted = 0
  const chosen = ref<BlindBoxCell>()

  const group = useLoad(() => request(blindBoxPage, { blindbox_id, page: wanted + 1 }), {
    loaded: () => (shown.value = wanted),
  })
  /** Identifies the payment for a box. */
  const subjectsOf = (id: number) => [`blindbox/${blindbox_id}/${id}`]
  /** The shop calls a box sold once it is ordered. The customer who ordered it can still choose it, to pay for it. */
  const boxes = computed(() =>
    (group.data?.list ?? []).map((box) => (lastNumberFor(subjectsOf(box.id)) ? { ...box, status: 0 } : box)),
  )
  // Someone else may have bought the chosen box.
  watch(boxes, (all) => {
    if (!all.some(({ id, status }) => id === chosen.value?.id && status === 0)) chosen.value = undefined
  })

  const { run: changeGroup, busy } = useAction(async () => {
    chosen.value = undefined
    const pages = group.data?.page_count ?? 0
    if (pages === 1) return showToast({ title: '没有更多盒子可换了哦~' })
    wanted = pages ? (shown.value + 1) % pages : 0
    await group.load()
    if (group.failure !== undefined) {
      wanted = shown.value
      showToast({ title: group.failure })
    } else if (!group.data?.page_count) showToast({ title: '盲盒已售空，等待商家补货' })
  })

  function checked(box: BlindBoxCell) {
    if (chosen.value?.id === box.id) chosen.value = undefined
    else if (box.status === 0) chosen.value = box
    else showToast({ title: '该盲盒已出售' })
  }

  return {
    group,
    boxes,
    subjectsOf,
    shown,
    chosen,
    busy,
    changeGroup,
    checked,
    /** Loads the shown group again, in which a box may have been sold. */
    encapsulation: group.load,
  }
}
