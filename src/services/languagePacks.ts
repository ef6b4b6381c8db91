import { ref } from 'vue'
import { storage } from '@/platform/storage'

/** Texts by key. `title` may be empty. */
type LanguagePack = Partial<Record<string, string>>

export const languages = [
  { name: '简体中文', value: 'zh-cn' },
  { name: 'English', value: 'en-us' },
]

/** The only complete language; it fills in for missing texts in the others. */
const mainLanguage = 'zh-cn'

const files = import.meta.glob<LanguagePack>('../lang/**/*.json', { eager: true, import: 'default' })

/** Every pack by its path, as in `zh-cn/goods/detail`. */
export const languagePackMap = new Map(
  Object.entries(files).map(([file, pack]) => [file.replace(/^\.\.\/lang\/|\.json$/g, ''), pack]),
)

/** Screens with the texts of another one. */
const sharedPacks = {
  'zh-cn/huangou/detail': 'zh-cn/goods/detail',
  'zh-cn/rebate/rebate/detail': 'zh-cn/goods/detail',
  'zh-cn/businessList/cart': 'zh-cn/goods/cart',
}
for (const [path, source] of Object.entries(sharedPacks)) {
  languagePackMap.set(path, languagePackMap.get(source) ?? {})
}

const chosen = ref(storage.get('lang'))

export const language = () => languages.find(({ value }) => value === chosen.value)?.value ?? mainLanguage

/** Also changes the texts on open screens. */
export function chooseLanguage(value: string) {
  chosen.value = value
  storage.set('lang', value)
}

const packAt = (path: string) =>
  languagePackMap.get(`${language()}/${path}`) ?? languagePackMap.get(`${mainLanguage}/${path}`)

export const commonPack = () => packAt('common')

/** Finds a route's pack by its path, without the first segment and a repeated last one. */
export function packOf(route: string): LanguagePack | undefined {
  const segments = route.split('/').filter(Boolean).slice(1)
  if (segments.length > 1 && segments.at(-1) === segments.at(-2)) segments.pop()
  return packAt(segments.join('/'))
}
