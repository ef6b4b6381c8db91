import { expect, test } from 'vitest'
import { isDocument } from './files'

test.each([
  ['pdf', 'text/html', '%PDF-1.7 …', true],
  ['pdf', 'application/pdf', '<html>502 Bad Gateway</html>', false],
  ['pdf', 'application/pdf', '', false],
  ['docx', 'text/html', 'PK\u0003\u0004', true],
  ['docx', 'application/octet-stream', '{"code":-1}', false],
  ['doc', 'application/msword', '{\\rtf1\\ansi …}', true],
])('a %s labelled %s that begins with %j is one: %s', async (type, label, content, isOne) => {
  const blob = await new Response(content, { headers: { 'content-type': label } }).blob()
  expect(await isDocument(blob, type)).toBe(isOne)
})
