import type { DiyLink } from './diyview'

/**
 * The settings of a layout's content blocks. Lengths are in points: as many pixels as on a screen 375 wide. Colours are
 * CSS colours; a text without one is not to be seen.
 */

/** What most blocks have in common. */
export interface BoxSettings {
  marginTop: number
  backgroundColor: string
}

/** A text, or what a picture shows, and where it leads. */
export interface TitledLink {
  title: string
  link: DiyLink
}

export interface DiyPicture extends TitledLink {
  imageUrl: string
  /** Its size in pixels, or 0. */
  imgWidth: number
  imgHeight: number
}

/** A paragraph; its parts follow each other in one text. */
export interface TextSettings extends BoxSettings {
  textColor: string
  fontSize: number
  /** "center", or anything else for the left. */
  textAlign: string
  list: TitledLink[]
}

/** A line of texts that lead somewhere. */
export interface TextNavSettings extends BoxSettings {
  textColor: string
  list: TitledLink[]
}

/** The heading of what follows, with a control on its left and one on its right. */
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

/** Adverts; a link named "PREVIEW" enlarges its picture, "DOWNLOAD_APTITUDE" fetches the shop's licences. */
export interface ImageAdsSettings {
  marginTop: number
  /** "carousel-posters" to turn them by themselves, anything else for one below the other. */
  selectedTemplate: string
  list: DiyPicture[]
}

export interface GraphicNavSettings extends BoxSettings {
  /** "fillet" for rounded corners. */
  navRadius: string
  /** How many stand on a line. */
  showType: number
  /** "imageNavigation" for pictures with the texts below, anything else for texts alone. */
  selectedTemplate: string
  textColor: string
  list: Pick<DiyPicture, 'imageUrl' | 'title' | 'link'>[]
}

/** Pictures that fill a rectangle together. */
export interface RubikCubeSettings {
  marginTop: number
  /**
   * "row-of-three", "row-of-four", "large-left", "large-top" or, for two on a line, anything else; "custom-rubik-cube"
   * for the HTML in the place of the pictures.
   */
  selectedTemplate: string
  list: DiyPicture[]
  diyHtml: string
}

/** Short news, one at a time. */
export interface NoticeSettings {
  marginTop: number
  list: TitledLink[]
}
