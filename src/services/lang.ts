import { useScreen } from '@/platform/screens'
import { chooseLanguage, commonPack, languages, packOf } from './languagePacks'

/**
 * The text for a key: from the common pack for "common.…", else from the pack of the screen that the calling
 * component stands on (the one on top, when a handler asks). A key without a text is shown itself.
 */
export function lang(key: string): string {
  const [, common] = /^common\.(.+)$/.exec(key) ?? []
  const text = common ? commonPack()?.[common] : packOf(useScreen().path)?.[key]
  return text ?? key
}

export const langConfig = {
  lang,
  /** Gives the screen its pack's title, if there is one. A screen opens with it; this undoes a title of its own. */
  refresh() {
    const screen = useScreen()
    screen.title = packOf(screen.path)?.title || screen.title
  },
  /** For a title that is known as the screen opens. One that the shop sends goes to the `useScreen()` of the setup. */
  title(text: string) {
    useScreen().title = text
  },
  list: () => languages,
  change: chooseLanguage,
}
