/** Runs in the browser. Names what belongs on another part of the screen, such as a tag on a picture, but lies beside it. */
export function findAstray() {
  const isApart = (one: DOMRect, other: DOMRect) =>
    one.right <= other.left || one.left >= other.right || one.bottom <= other.top || one.top >= other.bottom
  return [...document.querySelectorAll<HTMLElement>('.app__screen :not([class^=van-])')]
    .filter((part) => getComputedStyle(part).position === 'absolute' && part.checkVisibility())
    .filter((part) => {
      const [box, around] = [part.getBoundingClientRect(), part.parentElement?.getBoundingClientRect()]
      return box.width && box.height && around?.width && around.height && isApart(box, around)
    })
    .map(({ className, textContent }) => `${className} ${textContent.trim().slice(0, 20)}`)
}
