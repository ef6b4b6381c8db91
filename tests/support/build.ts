/** Temporary, never commit: all helpers share one build. */
export default function buildApp() {
  process.env.DIST = '/tmp/shared-dist'
}
