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
const noHelpArticle = {
  id: 0,
  title: '',
  /** An outside page instead of a text of the shop. */
  link_address: '',
}

/** The help centre: classes with their articles. */
export const helpClasses = endpoint('/api/helpclass/lists', {
  fields: typed<{ app_module: 'shop' }>(),
  data: optional([{ class_id: 0, class_name: '', child_list: [noHelpArticle] }]),
})

export const noticePage = endpoint('/api/notice/page', {
  fields: typed<PageFields>(),
  data: pageOf({
    id: 0,
    title: '',
    /** A line about the content. */
    info: '',
    /** 1: stands above the others. */
    is_top: 0,
    create_time: 0,
  }),
})
