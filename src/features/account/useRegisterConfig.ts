import { ref } from 'vue'
import { usePersistentLoad } from '@/ui/states/usePersistentLoad'
import { noRegisterConfig, type RegisterConfig } from './contract'
import { isRecord, readRecord } from '@/platform/json'
import { request } from '@/services/request'

/** The platform's settings for login and registration. `loaded` is called once they are there. */
export function useRegisterConfig(loaded?: (config: RegisterConfig) => void) {
  const registerConfig = ref(noRegisterConfig)

  usePersistentLoad(async () => {
    const reply = await request('/api/register/config').catch(() => undefined)
    const value = reply && reply.code >= 0 ? reply.data?.value : undefined
    if (!isRecord(value)) return false
    registerConfig.value = {
      ...readRecord(value, noRegisterConfig),
      // May be a list.
      pwd_complexity: String(value.pwd_complexity ?? ''),
    }
    loaded?.(registerConfig.value)
    return true
  })

  return registerConfig
}
