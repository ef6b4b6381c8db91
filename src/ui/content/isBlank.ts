/** Whether there are neither words nor pictures, as in the empty paragraphs that the editor leaves behind. */
export function isBlank(html: string) {
  const { body } = new DOMParser().parseFromString(html, 'text/html')
  return !body.textContent.trim() && !body.querySelector('img')
}
