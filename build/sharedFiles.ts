import { normalizePath, type Rolldown } from 'vite'

/*
 * Decides which files contain the code that several screens need. With a file for each combination of screens, one
 * screen would load up to eighty files. With a single file, each screen would load the code of all. So files are joined
 * wherever that saves more than it costs.
 *
 * Rolldown can merge files itself (`entriesAwareMergeThreshold`), but one of the main screens then loads 36 to 56 files
 * with 85 to 183 kB, instead of 14 with 49 kB.
 */

/** What one more file costs a screen, in characters of code. */
const fileCost = 10_000

/** Named in the code of modules. In a different folder, the build must still divide the code in the same way. */
const project = normalizePath(process.cwd())

type GetModule = Rolldown.GetModuleInfo

/** The code of one file. */
interface Part {
  modules: string[]
  size: number
  /** What needs this code: screens, and whatever else is loaded by an `import()`. */
  users: Set<string>
  imports: Set<Part>
}

/** The modules with all that they import. With `later`, that includes what they load by an `import()`. */
function withImports(starts: Iterable<string>, getModule: GetModule, later = false) {
  const found = new Set(starts)
  for (const id of found) {
    const { importedIds = [], dynamicallyImportedIds = [] } = getModule(id) ?? {}
    for (const imported of later ? [...importedIds, ...dynamicallyImportedIds] : importedIds)
      found.add(imported)
  }
  return found
}

/** Groups the code that the same users need. Code that is loaded at the start is in no group. */
function partsByUsers(starts: string[], getModule: GetModule) {
  const loaded = withImports(starts, getModule)
  const usersOf = new Map<string, Set<string>>()
  const all = withImports(starts, getModule, true)
  for (const user of new Set([...all].flatMap((id) => getModule(id)?.dynamicallyImportedIds ?? []))) {
    for (const id of withImports([user], getModule)) {
      if (!loaded.has(id)) usersOf.set(id, (usersOf.get(id) ?? new Set()).add(user))
    }
  }

  const parts = new Map<string, Part>()
  const partOf = new Map<string, Part>()
  for (const [id, users] of usersOf) {
    if (users.size === 1) continue
    const key = [...users].sort().join()
    const part = parts.get(key) ?? { modules: [], size: 0, users, imports: new Set() }
    part.modules.push(id)
    part.size += getModule(id)?.code?.replaceAll(project, '').length ?? 0
    parts.set(key, part)
    partOf.set(id, part)
  }
  for (const [id, part] of partOf) {
    for (const imported of getModule(id)?.importedIds ?? []) {
      const other = partOf.get(imported)
      if (other && other !== part) part.imports.add(other)
    }
  }
  return new Set(parts.values())
}

/** What all users together save when two parts become one. */
function saving(a: Part, b: Part) {
  const cost = (users: number, size: number) => users * (size + fileCost)
  const users = new Set([...a.users, ...b.users]).size
  return cost(a.users.size, a.size) + cost(b.users.size, b.size) - cost(users, a.size + b.size)
}

/** Whether one part needs the other through a third one. Joined, the two would import the third and be imported by it. */
function isBetween(from: Part, to: Part) {
  const found = new Set([...from.imports].filter((part) => part !== to))
  for (const part of found) for (const imported of part.imports) found.add(imported)
  return found.has(to)
}

function join(a: Part, b: Part, parts: Set<Part>) {
  a.modules.push(...b.modules)
  a.size += b.size
  a.users = new Set([...a.users, ...b.users])
  a.imports = new Set([...a.imports, ...b.imports])
  parts.delete(b)
  for (const { imports } of parts) if (imports.delete(b)) imports.add(a)
  a.imports.delete(a)
}

function joinParts(parts: Set<Part>) {
  // A joined part is looked at again, after all others.
  for (const part of parts) {
    const [best] = [...parts]
      .filter((other) => other !== part)
      .map((other) => ({ other, saved: saving(part, other) }))
      .filter(({ other, saved }) => saved > 0 && !isBetween(part, other) && !isBetween(other, part))
      .sort((a, b) => b.saved - a.saved)
    if (!best) continue
    join(part, best.other, parts)
    parts.delete(part)
    parts.add(part)
  }
  return parts
}

/**
 * Names the file that a module goes into; null for a module that only one screen needs. `entry` is what the browser
 * loads first, `start` what the entry loads at once.
 */
export function sharedFiles(entry: string, start: string): Rolldown.CodeSplittingNameFunction {
  let names: Map<string, string> | undefined
  return (id, context) => {
    const getModule: GetModule = (module) => context.getModuleInfo(module)
    names ??= new Map([
      ...[...joinParts(partsByUsers([entry, start], getModule))].flatMap(({ modules }, index) =>
        modules.map((module) => [module, `shared-${index + 1}`] as const),
      ),
      ...[...withImports([start], getModule)].map((module) => [module, 'start'] as const),
      ...[...withImports([entry], getModule)].map((module) => [module, 'entry'] as const),
    ])
    return names.get(id) ?? null
  }
}
