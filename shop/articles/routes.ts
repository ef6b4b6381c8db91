/*
 * Serves the help centre and the notices from fixed data. The class list carries its articles in
 * full as `child_list`.
 */
import { helpClasses, helpInfo, noticeInfo, noticePage } from '../../src/features/articles/contract.ts'
import { ok, on, pageOf } from '../protocol.ts'
import { Refusal } from '../refusal.ts'
import * as shop from './articles.ts'

export const articleRoutes = [
  on(helpClasses, () =>
    ok(shop.helpClasses.map(({ articles, ...rest }) => ({ ...rest, child_list: articles }))),
  ),
  on(helpInfo, ({ fields }) => {
    // The request names no class, so the articles of all classes are searched together. An unknown
    // or missing id is refused.
    const articles = shop.helpClasses.flatMap((helpClass) => helpClass.articles)
    const article = articles.find(({ id }) => id === Number(fields.id))
    if (!article) throw new Refusal('该帮助不存在')
    return ok(article)
  }),
  on(noticePage, ({ fields }) => ok(pageOf(shop.notices, fields))),
  // A deleted notice has no data.
  on(noticeInfo, ({ fields }) => ok(shop.notices.find(({ id }) => id === Number(fields.id)) ?? null)),
]
