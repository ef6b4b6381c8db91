/*
 * Gives the caller the login and registration settings as a ref that starts with blank defaults
 * and is replaced whole once a usable reply comes.
 */
import { ref } from 'vue'
import { usePersistentLoad } from '@/composables/usePersistentLoad'
import type { RegisterConfig } from '@/contract/account'
import { isRecord } from '@/platform/json'
import { request } from '@/services/api'

/** The platform's settings for login and registration. `loaded` is called once they are there. */
export function useRegisterConfig(loaded?: (config: RegisterConfig) => void) {
  const registerConfig = ref<RegisterConfig>({ register: '', login: '', pwd_len: 0, pwd_complexity: '' })

  usePersistentLoad(async () => {
    const reply = await request('/api/register/config').catch(() => undefined)
    const value = reply && reply.code >= 0 ? reply.data?.value : undefined
    // A lost, refused or malformed reply ends here: the ref stays as it was and `loaded` isn't
    // called.
    if (!isRecord(value)) return false
    // A missing or null `register` becomes '', a number 1 becomes '1'; `pwd_len` passes through
    // unconverted.
    registerConfig.value = {
      ...value,
      register: String(value.register ?? ''),
      login: String(value.login ?? ''),
      pwd_complexity: String(value.pwd_complexity ?? ''),
    }
    loaded?.(registerConfig.value)
    return true
  })

  return registerConfig
}
