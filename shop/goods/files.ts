import { readFileSync } from 'node:fs'

const read = (name: string) => new Uint8Array(readFileSync(new URL(name, import.meta.url)))

export const filmPath = 'upload/video/film.webm'

/** One film for all goods that have a video. */
export const goodsFiles = { [filmPath]: { type: 'video/webm', bytes: read('./film.webm') } }
