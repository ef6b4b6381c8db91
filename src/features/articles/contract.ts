import { noHelpClass, type noHelpArticle, assumedPaths } from '../../assumed.ts'
import { optional } from '../../platform/json.ts'
import { endpoint, pageOf, typed, type PageFields } from '../../services/endpoint.ts'

/** A text by the shop's staff: an article of the help centre, or a notice. */
const noArticle = {
  title: '',
  /** HTML. */
  content: '',
  /** In seconds. */
  create_time: 0,
}
const article = { fields: typed<{ id: string }>(), data: optional(noArticle) }
export type ArticleEndpoint = typeof helpInfo

export const helpInfo = endpoint('/api/help/info', article)
export const noticeInfo = endpoint('/api/notice/info', article)

export type HelpArticle = typeof noHelpArticle

/** The help centre: classes with their articles. */
export const helpClasses = endpoint('/api/helpclass/lists', {
  strict: true,
  needs: true,
  fields: typed<{ app_module: 'shop' }>(),
  data: optional([noHelpClass]),
  unsure: ['class_id', 'class_name', 'title'],
})

export const noticePage = endpoint(assumedPaths.noticePage, {
  fields: typed<PageFields>(),
  data: pageOf({
    id: 0,
    title: '',
    /** A line about the content. */
    info: '',
    /** 1: listed above the others. */
    is_top: 0,
    create_time: 0,
  }),
})
