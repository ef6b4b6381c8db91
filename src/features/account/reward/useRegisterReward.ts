import { watch } from 'vue'
import { topScreen, untilBack } from '@/platform/screens'
import { appState } from '@/services/appState'
import { request } from '@/services/request'
import { openPopup } from '@/ui/popups/openPopup'
import { useLoad } from '@/ui/states/useLoad'
import { registerReward } from './contract'
import RegisterReward from './register-reward.vue'
import { usableReward } from './rewards'

/** The gifts for registering, which the shop may have switched off. */
export function useRegisterReward() {
  const config = useLoad(() => request(registerReward), { lazy: true, once: true })

  // On the first start the add-on switches arrive later.
  watch(
    () => appState.isOn('memberregister'),
    (isOn) => {
      if (isOn) void config.load()
    },
    { immediate: true },
  )

  const getReward = () => (config.data?.is_use === 1 ? usableReward(config.data.value) : undefined)

  /**
   * Shows the gifts. Resolves when the popup is closed, or at once when there are none. If the user goes to look at a gift, it
   * only resolves when the user comes back.
   */
  async function open() {
    const reward = getReward()
    const host = topScreen.value
    const gift = reward && (await openPopup(RegisterReward, { reward }))
    if (gift) await untilBack(host)
  }

  return { getReward, open }
}
