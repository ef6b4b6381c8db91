/** Loads a picture before it is shown. Returns nothing if the picture can't be loaded. */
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
