import { computed, ref } from 'vue'
import { showToast } from '@/platform/dialogs'
import type { Parameters } from '@/platform/screens'
import { stored } from '@/platform/storage'
import { appState } from '@/services/appState'
import { redirectTo } from '@/services/navigation'
import { request } from '@/services/request'
import { useLoad } from '@/ui/states/useLoad'
import { noKefuConfig, servicerConfig } from './servicerContract'

/** The last answer, so that the next screen shows the service button at once. */
const lastConfig = stored('kefuConfig', noKefuConfig)
const kefuConfig = ref(lastConfig.get())

/**
 * The way to the shop's customer service, if it has one: its own chat or a page outside of the app. Where it has both,
 * `pageFirst` decides.
 */
export function useServicer(pageFirst = false) {
  useLoad(() => request(servicerConfig), {
    loaded({ data }) {
      kefuConfig.value = data
      lastConfig.set(data)
    },
  })

  const kind = computed(() => {
    const { system, open } = kefuConfig.value ?? noKefuConfig
    const hasOwnChat = system === 1 && appState.isOn('servicer')
    if (open === 1 && (pageFirst || !hasOwnChat)) return 'page'
    return hasOwnChat ? 'chat' : undefined
  })

  /** `topic` is what the user wants to talk about. If the shop has neither a chat nor a page, this opens the platform's chat. */
  function openServicer(topic: Parameters) {
    if (kind.value === 'chat') return redirectTo('/otherpages/chat/room/room', topic)
    const { open_url, wechat_url } = kefuConfig.value ?? noKefuConfig
    const address = kind.value === 'page' ? open_url : wechat_url
    if (!address) return showToast({ title: '请打开客服功能' })
    redirectTo('/otherpages/webview/webview', { link: encodeURIComponent(address) })
  }

  return {
    hasServicer: computed(() => Boolean(kind.value)),
    /** It isn't known yet whether the shop has a service. */
    isUnknown: computed(() => !kefuConfig.value || !appState.configured),
    /** The shop has switched off the service button in the corner of its screens. */
    isOff: computed(() => kefuConfig.value?.weapp === '0'),
    /** The shop uses its own chat, or a page while the chat's add-on is off. */
    hasChat: computed(() => kefuConfig.value?.system === 1 && Boolean(kind.value)),
    openServicer,
  }
}
