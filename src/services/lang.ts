import { useScreen } from '@/platform/screens'
import { chooseLanguage, commonPack, languages, packOf } from './languagePacks'

/**
 * The text for a key: "common.…" from the common pack, others from the pack of the component's screen, or in an event
 * handler of the one on top. Missing texts show their key.
 */
export function lang(key: string): string {
  const [, common] = /^common\.(.+)$/.exec(key) ?? []
  const text = common ? commonPack()?.[common] : packOf(useScreen().path)?.[key]
  return text ?? key
}

export const langConfig = {
  lang,
  /** Restores the title from the language pack. */
  refresh() {
    const screen = useScreen()
    screen.title = packOf(screen.path)?.title || screen.title
  },
  /** Sets a title during setup. Later, set `title` on the `useScreen()` of the setup. */
  title(text: string) {
    useScreen().title = text
  },
  list: () => languages,
  change: chooseLanguage,
}
