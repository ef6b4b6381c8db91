/** Whether there are neither words nor pictures, as in paragraphs that the editor has left. */
export function isBlank(html: string) {
  const { body } = new DOMParser().parseFromString(html, 'text/html')
  return !body.textContent.trim() && !body.querySelector('img')
}
