import type { Parameters, Query } from '@/platform/screens'

/** The parts of a scanned code's `scene`, which may be encoded once more than other parameters. */
export function sceneParts(scene = ''): string[] {
  try {
    return decodeURIComponent(scene).split('&')
  } catch {
    return scene.split('&')
  }
}

/** The parameters of a link or scanned code, without the person who shared it. */
export function withoutSharer({ source_member: _, scene, ...query }: Query): Parameters {
  const parts = sceneParts(scene).filter((part) => !/^(m|source_member|salesman_id)-/.test(part))
  return { ...query, scene: parts.join('&') || undefined }
}
