import type { Tone } from '@/ui/content/status-tag.vue'

/** The states of an order's group, by the order's `pintuan_status`, in the order of the tabs. */
export const groupStates: readonly { id: number; name: string; tone: Tone }[] = [
  { id: 2, name: '拼团中', tone: 'orange' },
  { id: 3, name: '拼团成功', tone: 'green' },
  { id: 1, name: '拼团失败', tone: 'red' },
]
