import { computed } from 'vue'
import { request } from '@/services/request'
import { useLoad } from '@/ui/states/useLoad'
import { noRegisterConfig, registerConfig, type RegisterConfig } from './contract'

/** The platform's settings for login and registration. `loaded` is called once they are there. */
export function useRegisterConfig(loaded?: (config: RegisterConfig) => void) {
  const config = useLoad(() => request(registerConfig), {
    once: true,
    loaded: ({ data }) => data.value && loaded?.(data.value),
  })
  return computed(() => config.data?.value ?? noRegisterConfig)
}
