import { reactive, readonly } from 'vue'
import { stored } from '@/platform/storage'
import { request } from '@/services/request'
import { fenxiaoWords, usualWords } from './contract'

const storedWords = stored('fenxiaoWords', usualWords)

const words = reactive({ ...usualWords })
let asked = false

async function load() {
  asked = true
  Object.assign(words, storedWords.get())
  const { code, data } = await request(fenxiaoWords)
  asked = code >= 0
  if (!asked) return
  Object.assign(words, data)
  storedWords.set(data)
}

/** The operator's words for the referral programme. Those of the last visit are used until the shop answers. */
export function useFenxiaoWords() {
  if (!asked) void load()
  return readonly(words)
}
