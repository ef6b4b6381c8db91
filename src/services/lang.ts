import { useScreen } from '@/platform/screens'

/** Texts by key. */
type LanguagePack = Partial<Record<string, string>>

const files = import.meta.glob<LanguagePack>('../lang/zh-cn/**/*.json', { eager: true, import: 'default' })

/** Every pack by its path, as in `goods/detail`. */
const packs = new Map(
  Object.entries(files).map(([file, pack]) => [file.replace(/^\.\.\/lang\/zh-cn\/|\.json$/g, ''), pack]),
)

/** Screens with the texts of another one. */
const sharedPacks: Partial<Record<string, string>> = {
  'huangou/detail': 'goods/detail',
  'rebate/rebate/detail': 'goods/detail',
  'businessList/cart': 'goods/cart',
}

/** A route's pack has its path, without the first segment and a repeated last one. */
function packOf(route: string) {
  const segments = route.split('/').filter(Boolean).slice(1)
  if (segments.length > 1 && segments.at(-1) === segments.at(-2)) segments.pop()
  const path = segments.join('/')
  return packs.get(sharedPacks[path] ?? path)
}

/**
 * The text for a key: "common.…" from the common pack, others from the pack of the component's screen, or in an event
 * handler of the one on top. Missing texts show their key.
 */
export function lang(key: string): string {
  const [, common] = /^common\.(.+)$/.exec(key) ?? []
  const text = common ? packs.get('common')?.[common] : packOf(useScreen().path)?.[key]
  return text ?? key
}
