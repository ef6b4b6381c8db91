/** Who likes which notes. */
export function createLikes() {
  const likes = new Set(['101-2'])
  // The dash keeps the two ids apart. A visitor without an id gives a key such as `undefined-2`.
  const keyOf = (member_id: number | undefined, note_id: number) => `${member_id}-${note_id}`
  return {
    has: (member_id: number | undefined, note_id: number) => likes.has(keyOf(member_id, note_id)),
    // With the dash in the suffix, note 2 doesn't count a key such as `101-12`.
    countOf: (note_id: number) => [...likes].filter((key) => key.endsWith(`-${note_id}`)).length,
    /** False if the member already liked the note. */
    add: (member_id: number, note_id: number) =>
      !likes.has(keyOf(member_id, note_id)) && Boolean(likes.add(keyOf(member_id, note_id))),
    remove: (member_id: number, note_id: number) => likes.delete(keyOf(member_id, note_id)),
  }
}
