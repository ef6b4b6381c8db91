/** How far away a store is, in metres up to a kilometre; empty when that isn't known. */
export const distanceText = (kilometres: number) => {
  if (!kilometres) return ''
  return kilometres > 1 ? `距离${kilometres}km` : `距离${Math.round(kilometres * 1000)}m`
}
