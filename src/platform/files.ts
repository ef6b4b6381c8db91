import { isIos, isWeiXin } from './device'
import { showModal } from './dialogs'
import { networkTimeout } from './network'
import { openShareSheet } from './shareSheet'

/** A file that didn't come through. */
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

export interface Download {
  /** The HTTP status; the file is only valid with 200. */
  status: number
  blob: Blob
  name: string
}

export type DownloadOptions = Pick<Transfer, 'onProgress' | 'signal'>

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

/** The messaging app's browser saves no files, and doesn't say so: the user is sent to another one. */
export function canSave(): boolean {
  if (isWeiXin) void showModal({ content: '点击右上角跳转到浏览器打开', showCancel: false })
  return !isWeiXin
}

/** Saves a file on the phone. */
function saveFile(blob: Blob, name: string) {
  const link = document.createElement('a')
  link.href = URL.createObjectURL(blob)
  link.download = name
  link.click()
  // The download starts asynchronously.
  setTimeout(() => URL.revokeObjectURL(link.href), 60_000)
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

/** Whether it isn't an error page instead. What the server calls a file proves nothing. */
export async function isDocument(blob: Blob, type: string) {
  const beginning = await blob.slice(0, 1024).text()
  return type === 'pdf' ? beginning.includes('%PDF-') : !/^\s*(<!doctype html|<html|\{)/i.test(beginning)
}

/**
 * Saves a file of any type, for the phone's viewer to open where there is one. False when the shop sent an error page
 * instead.
 */
export async function saveDocument(blob: Blob, type: string, name: string): Promise<boolean> {
  if (!(await isDocument(blob, type))) return false
  const fullName = name.toLowerCase().endsWith(`.${type}`) ? name : `${name || '文件'}.${type}`
  saveFile(new Blob([blob], { type: documentTypes[type] ?? 'application/octet-stream' }), fullName)
  return true
}

/** Opens a document with the phone's viewer. False also for an unknown type. */
export const openDocument = async (blob: Blob, type: string, name: string) =>
  isDocumentType(type) && (await saveDocument(blob, type, name))

/**
 * Saves a picture in the phone's album. False when the user closed the share sheet or has to use another browser; rejects
 * with `LostTransfer`.
 */
export async function saveImage(url: string, options?: DownloadOptions): Promise<boolean> {
  if (!canSave()) return false
  const { status, blob, name } = await downloadFile(url, options)
  const [kind, ending] = blob.type.split('/')
  if (status !== 200 || kind !== 'image') throw new LostTransfer(url)
  const file = new File([blob], name.includes('.') ? name : `${name || '图片'}.${ending}`, {
    type: blob.type,
  })
  // iPhones save downloads as files; only the share sheet leads to the album.
  const shared = isIos ? await openShareSheet({ files: [file] }) : undefined
  if (shared === undefined) saveFile(file, file.name)
  return shared ?? true
}
