import { isIos, isOnIosHomeScreen, isWeiXin } from './device'
import { showModal } from './dialogs'
import { networkTimeout } from './network'
import { openShareSheet } from './shareSheet'

/** A file got lost on its way. */
export class LostTransfer extends Error {}

/** In whole per cent. */
export type OnProgress = (percent: number) => void

interface Transfer {
  url: string
  body?: FormData | URLSearchParams
  timeout?: number
  onProgress?: OnProgress
  signal?: AbortSignal
}

/** Sends or fetches a file. It is lost when there is no progress for `timeout`. */
export function transfer({ url, body, timeout = networkTimeout, onProgress, signal }: Transfer) {
  return new Promise<XMLHttpRequest>((resolve, reject) => {
    const request = new XMLHttpRequest()
    const start = performance.now()
    const progressed = ({ lengthComputable, loaded, total }: ProgressEvent) => {
      request.timeout = performance.now() - start + timeout
      if (lengthComputable && total > 0) onProgress?.(Math.floor((loaded / total) * 100))
    }
    const lost = () => reject(new LostTransfer(url))
    request.open(body ? 'POST' : 'GET', url)
    request.responseType = 'blob'
    request.timeout = timeout
    const moving = body ? request.upload : request
    moving.onprogress = progressed
    request.onload = () => resolve(request)
    request.onerror = request.ontimeout = request.onabort = lost
    signal?.addEventListener('abort', () => request.abort())
    if (signal?.aborted) lost()
    else request.send(body)
  })
}

interface Download {
  /** The HTTP status; the file is only valid with 200. */
  status: number
  blob: Blob
  name: string
}

type DownloadOptions = Pick<Transfer, 'onProgress' | 'signal'>

export async function downloadFile(url: string, options?: DownloadOptions): Promise<Download> {
  const request = await transfer({ url, ...options })
  return { status: request.status, blob: request.response as Blob, name: nameOf(url) }
}

function nameOf(url: string) {
  const [, name = ''] = /([^/?#]*)(?:[?#].*)?$/.exec(url) ?? []
  try {
    return decodeURIComponent(name)
  } catch {
    return name
  }
}

/** The browsers inside other apps save no files, and don't say so. */
export function canSave(): boolean {
  const { userAgent } = navigator
  return !(isWeiXin || userAgent.includes('AliApp(') || (userAgent.includes('; wv)') && !window.appShell))
}

const office = 'application/vnd.openxmlformats-officedocument'

/** Documents that phones can open, by file extension. */
const documentTypes: Partial<Record<string, string>> = {
  pdf: 'application/pdf',
  doc: 'application/msword',
  xls: 'application/vnd.ms-excel',
  ppt: 'application/vnd.ms-powerpoint',
  docx: `${office}.wordprocessingml.document`,
  xlsx: `${office}.spreadsheetml.sheet`,
  pptx: `${office}.presentationml.presentation`,
}

export const isDocumentType = (type: string) => type in documentTypes

/**
 * Whether a file is a document and not an error, whatever type the server gives it. An error may be JSON, which begins with "{".
 * So do RTF texts, but with "{\rtf".
 */
export async function isDocument(blob: Blob, type: string) {
  const beginning = await blob.slice(0, 1024).text()
  return type === 'pdf'
    ? beginning.includes('%PDF-')
    : !/^\s*(<!doctype html|<html|\{(?!\\rtf))/i.test(beginning)
}

export interface FileWish {
  /** The extension of a document. Without one it is a picture. */
  type?: string
  /** The name for a document. By default a file has the name in its address. */
  name?: string
}

/** Loads a document or a picture. It also counts as lost if an error page or an empty file came instead. */
export async function loadFile(url: string, wish: FileWish, onProgress?: OnProgress): Promise<File> {
  const { status, blob, name } = await downloadFile(url, { onProgress })
  const [kind, ending] = blob.type.split('/')
  const isOne = wish.type ? await isDocument(blob, wish.type) : kind === 'image'
  if (status !== 200 || !blob.size || !isOne) throw new LostTransfer(url)
  if (!wish.type) {
    const fullName = name.includes('.') ? name : `${name || '图片'}.${ending}`
    return new File([blob], fullName, { type: blob.type })
  }
  const title = wish.name ?? name
  const fullName = title.toLowerCase().endsWith(`.${wish.type}`) ? title : `${title || '文件'}.${wish.type}`
  return new File([blob], fullName, { type: documentTypes[wish.type] ?? 'application/octet-stream' })
}

/** The share sheet only opens soon after a tap, and loading may have taken longer. */
const askForTap = () => showModal({ content: '文件已下载，请点击“保存”', confirmText: '保存' })

/** Saves a file on the phone. False when the user closed the share sheet. */
export async function saveFile(file: File): Promise<boolean> {
  // iPhones save downloads as files; only the share sheet leads to the album. In an app on their home screen, a download
  // opens in a viewer without a way back.
  const needsSheet = isOnIosHomeScreen || (isIos && file.type.startsWith('image/'))
  const shared = needsSheet ? await openShareSheet({ files: [file] }, askForTap) : undefined
  if (shared !== undefined) return shared
  const link = document.createElement('a')
  link.href = URL.createObjectURL(file)
  link.download = file.name
  link.click()
  // The download starts asynchronously.
  setTimeout(() => URL.revokeObjectURL(link.href), 60_000)
  return true
}
