/** Loads a picture before it is shown; absent when it is missing. */
export async function loadPicture(address: string) {
  const picture = new Image()
  picture.src = address
  try {
    await picture.decode()
    return picture
  } catch {
    return undefined
  }
}
