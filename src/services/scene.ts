/** The parts of what a scanned code holds, which may be encoded once more than other parameters. */
export function sceneParts(scene = ''): string[] {
  try {
    return decodeURIComponent(scene).split('&')
  } catch {
    return scene.split('&')
  }
}
