import type { DiyLink } from '@/services/link'

/**
 * The settings of a layout's content blocks. Lengths are in points, of which the screen's width holds 375. A text
 * without a colour is hidden.
 */

export interface BoxSettings {
  marginTop: number
  backgroundColor: string
}

/** `title` is the text, or the alternative text of a picture. */
interface TitledLink {
  title: string
  link: DiyLink
}

export interface DiyPicture extends TitledLink {
  imageUrl: string
  /** In pixels, or 0 when unknown. */
  imgWidth: number
  imgHeight: number
}

/** A paragraph made of several parts, each with its own link. */
export interface TextSettings extends BoxSettings {
  textColor: string
  fontSize: number
  /** "center", or anything else for the left. */
  textAlign: string
  list: TitledLink[]
}

/** A row of text links. */
export interface TextNavSettings extends BoxSettings {
  textColor: string
  list: TitledLink[]
}

/** A heading with a control on each side. */
export interface TitleSettings extends BoxSettings, TitledLink {
  textColor: string
  leftText: string
  /** Without an address the left control goes back one screen. */
  leftLink: DiyLink
  rightText: string
  rightLink: DiyLink
}

export interface RichTextSettings extends BoxSettings {
  padding: number
  html: string
}

export interface HorzLineSettings {
  marginTop: number
  marginLeftRight: number
  borderColor: string
  /** "dashed", or anything else for a solid line. */
  borderStyle: string
}

export interface HorzBlankSettings {
  height: number
  backgroundColor: string
  marginLeftRight: number
}

export interface SearchSettings extends BoxSettings {
  /** 1 for slightly rounded corners, anything else for round ends. */
  borderType: number
  textColor: string
  title: string
}

/** The link names "PREVIEW" and "DOWNLOAD_APTITUDE" enlarge the picture and download the shop's licences. */
export interface ImageAdsSettings {
  marginTop: number
  /** "carousel-posters" for a carousel, anything else for a column of pictures. */
  selectedTemplate: string
  list: DiyPicture[]
}

export interface GraphicNavSettings extends BoxSettings {
  /** "fillet" for rounded corners. */
  navRadius: string
  /** Entries per row. */
  showType: number
  /** "imageNavigation" for pictures above the texts, anything else for texts only. */
  selectedTemplate: string
  textColor: string
  list: Pick<DiyPicture, 'imageUrl' | 'title' | 'link'>[]
}

/** Pictures arranged in a rectangle. */
export interface RubikCubeSettings {
  marginTop: number
  /**
   * "row-of-three", "row-of-four", "large-left" or "large-top"; "custom-rubik-cube" for `diyHtml` instead of pictures;
   * anything else for two in a row.
   */
  selectedTemplate: string
  list: DiyPicture[]
  diyHtml: string
}

/** Short notices that take turns. */
export interface NoticeSettings {
  marginTop: number
  list: TitledLink[]
}
