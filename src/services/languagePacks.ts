import { storage } from '@/platform/storage'

/** A screen's texts by key; its title may be empty. */
export type LanguagePack = Partial<Record<string, string>>

const files = import.meta.glob<LanguagePack>('../lang/**/*.json', { eager: true, import: 'default' })

/** Every pack by its path, as in `zh-cn/goods/detail`. */
export const languagePackMap = new Map(
  Object.entries(files).map(([file, pack]) => [file.replace(/^\.\.\/lang\/|\.json$/g, ''), pack]),
)

export const languages = [
  { name: '简体中文', value: 'zh-cn' },
  { name: 'English', value: 'en-us' },
]

/** The chosen language, or the first one. */
export function language(): string {
  const stored = storage.get('lang')
  return languages.some(({ value }) => value === stored) && stored ? stored : 'zh-cn'
}

export const commonPack = () => languagePackMap.get(`${language()}/common`)

/** A route's pack is found from the route alone: without its package, and without the repeated last segment. */
export function packOf(route: string): LanguagePack | undefined {
  const segments = route.split('/').filter(Boolean).slice(1)
  if (segments.length > 1 && segments.at(-1) === segments.at(-2)) segments.pop()
  return languagePackMap.get([language(), ...segments].join('/'))
}
