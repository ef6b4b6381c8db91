/*
 * Loads the layout of the customer centre and derives its menu. loadLayout asks for the layout,
 * the evaluation settings and the settings of those add-ons that are switched on. The answers
 * change defaultInfo and inUse, from which rights and then menu are computed again, so the menu
 * adapts as each answer arrives. Until then, and after a refusal, the earlier values or defaults
 * stay.
 */
import { computed, reactive, ref } from 'vue'
import { usualEvaluateConfig, usualMemberIndex } from '@/features/member/contract'
import { isRecord, readRecord } from '@/platform/json'
import { backgroundLoad } from '@/services/backgroundLoad'
import { useAppState } from '@/services/appState'
import { visibleMenu } from './memberRules'

/** The layout of the customer centre, and the features in use. */
export function useMemberLayout(authInfo: () => { is_verifier: boolean }) {
  const app = useAppState()

  const defaultInfo = ref(readRecord({}, usualMemberIndex))
  const evaluateConfig = ref(usualEvaluateConfig)
  /** Add-on settings. Sign-in is on until the shop says otherwise. */
  const inUse = reactive({ signState: true, withdrawal: false, fenxiaoLevels: false })

  const getDefaultInfo = backgroundLoad('/api/diyview/memberindex', ({ code, data }) => {
    if (code === 0 && isRecord(data)) defaultInfo.value = readRecord(data, usualMemberIndex)
  })
  const getEvaluateConfig = backgroundLoad('/api/goodsevaluate/config', ({ code, data }) => {
    if (code === 0) evaluateConfig.value = readRecord(data, usualEvaluateConfig)
  })
  const addonLoads = {
    membersignin: backgroundLoad('/api/membersignin/getSignStatus', ({ code, data }) => {
      // The flag may be a number or text: both 1 and "1" switch sign-in on, and any other value
      // switches it off.
      if (code === 0 && data) inUse.signState = Number(data.is_use) === 1
    }),
    memberwithdraw: backgroundLoad('/api/memberwithdraw/config', ({ code, data }) => {
      if (code >= 0 && data) inUse.withdrawal = Number(data.is_use) === 1
    }),
    fenxiao: backgroundLoad('/fenxiao/api/config/basics', ({ code, data }) => {
      if (code >= 0 && data) inUse.fenxiaoLevels = Number(data.level) > 0
    }),
  }

  /** By the `tag` of a menu entry. */
  const rights = computed(() => ({
    fenxiao: app.isOn('fenxiao') && inUse.fenxiaoLevels,
    memberwithdraw: inUse.withdrawal,
    membersignin: inUse.signState,
    verifier: authInfo().is_verifier,
    memberrecommend: app.isOn('memberrecommend'),
  }))
  const menu = computed(() => visibleMenu(defaultInfo.value, rights.value))

  async function loadLayout() {
    // The keys of addonLoads are also the names given to isOn, so a new entry needs the add-on's
    // exact name. With only fenxiao on, three requests go out.
    const loads = Object.entries(addonLoads).flatMap(([addon, load]) => (app.isOn(addon) ? [load] : []))
    await Promise.all([getDefaultInfo, getEvaluateConfig, ...loads].map((load) => load()))
  }

  return { defaultInfo, evaluateConfig, menu, loadLayout }
}
