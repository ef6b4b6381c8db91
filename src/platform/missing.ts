/**
 * What the oldest phones lack, supplied before anything else runs. TypeScript (`lib` in tsconfig.json) and ESLint
 * (`phones/supported`) know what else is missing there.
 */

export type Test<Item> = (item: Item, index: number, list: readonly Item[]) => unknown

declare global {
  interface ReadonlyArray<T> {
    /**
     * Stands before the general form because TypeScript takes the first overload that fits. A type
     * guard thus narrows the result.
     */
    findLast<Found extends T>(
      test: (item: T, index: number, list: readonly T[]) => item is Found,
    ): Found | undefined
    findLast(test: Test<T>): T | undefined
    findLastIndex(test: Test<T>): number
  }
  interface Array<T> {
    findLast<Found extends T>(
      test: (item: T, index: number, list: readonly T[]) => item is Found,
    ): Found | undefined
    findLast(test: Test<T>): T | undefined
    findLastIndex(test: Test<T>): number
  }
}

function supply(owner: object, functions: Record<string, unknown>) {
  for (const [name, value] of Object.entries(functions)) {
    // What the browser has itself stays. Properties defined this way aren't enumerable, so
    // `for...in` over a list doesn't come across them.
    if (!(name in owner)) Object.defineProperty(owner, name, { value, configurable: true, writable: true })
  }
}

function at(this: ArrayLike<unknown>, index: number) {
  // NaN, which a missing index becomes, counts as 0.
  const place = Math.trunc(index) || 0
  // In a list of 4, -1 becomes 3, the last item. -5 becomes -1, where there is nothing, so the
  // result is undefined.
  return this[place < 0 ? place + this.length : place]
}

supply(String.prototype, { at })
supply(Array.prototype, {
  at,
  findLast(this: unknown[], test: Test<unknown>) {
    // When nothing fits, the index is -1 and the result undefined.
    return this[this.findLastIndex(test)]
  },
  findLastIndex(this: unknown[], test: Test<unknown>) {
    let index = this.length - 1
    // Stops at -1 for an empty list or when no item passes, which is just the value to return.
    while (index >= 0 && !test(this[index], index, this)) index--
    return index
  },
})
supply(Object, {
  // Also works for an owner without a prototype, or with a `hasOwn` of its own.
  hasOwn: (owner: object, name: PropertyKey) => Object.prototype.hasOwnProperty.call(owner, name),
})
supply(URL, {
  canParse(address: string, base?: string) {
    try {
      // The constructor throws for an address that it can't parse.
      return Boolean(new URL(address, base))
    } catch {
      return false
    }
  },
})
supply(Blob.prototype, {
  text(this: Blob) {
    return new Response(this).text()
  },
})

// On these phones `vh` includes the browser's bars, which would cover the foot of the app.
if (!CSS.supports('height', '100dvh')) {
  const measure = () => document.documentElement.style.setProperty('--app-height', `${window.innerHeight}px`)
  // `resize` doesn't fire for the first layout, so the height is set once right away.
  measure()
  window.addEventListener('resize', measure)
}
