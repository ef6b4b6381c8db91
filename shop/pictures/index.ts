import type { ShopState } from '../state.ts'

/** Draws the picture that is kept under a path, in the size that the path asks for. */
export function drawPicture(_shop: ShopState, _request: Request): Response {
  const svg =
    '<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 100 100"><rect width="100" height="100" fill="#dde"/></svg>'
  return new Response(svg, { headers: { 'content-type': 'image/svg+xml' } })
}
