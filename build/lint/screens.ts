import type { Rule, Scope } from 'eslint'
import type { CallExpression, Identifier, Node } from 'estree'

interface Options {
  /** The functions that open or leave a screen. */
  leads: string[]
  /** Names of what runs a function later: calls such as `then`, and options such as `loaded`. */
  later: string[]
}

/** The function that is being read. */
interface Place {
  node: Node
  /** The whole function runs later, as one given to `then` does. */
  isLate: boolean
  current: Set<Rule.CodePathSegment>
  /** The parts with an `await`. */
  awaited: Set<Rule.CodePathSegment>
}

interface Call {
  callee: Identifier
  within: Node
  isLate: () => boolean
}

/** Whether one of the parts can run after one of the others. */
function follows(parts: Iterable<Rule.CodePathSegment>, others: Set<Rule.CodePathSegment>) {
  const before = new Set([...parts].flatMap((part) => part.prevSegments))
  for (const part of before) {
    if (others.has(part)) return true
    part.prevSegments.forEach((earlier) => before.add(earlier))
  }
  return false
}

const nameOf = (node: Node) => (node.type === 'Identifier' ? node.name : '')

/**
 * Finds calls that open or leave a screen after an `await` or a pause: the user may have gone on by then. A function of the
 * same file that calls one of `leads` is treated as one of them.
 */
const stillHere: Rule.RuleModule = {
  meta: { type: 'problem', schema: [{ type: 'object' }] },
  create(context) {
    const { leads, later } = context.options[0] as Options
    const places: Place[] = []
    const calls: Call[] = []

    const runsLater = ({ callee }: CallExpression) =>
      later.includes(nameOf(callee.type === 'MemberExpression' ? callee.property : callee))

    /** Whether a function is handed to something that runs it later. */
    function isForLater({ parent }: Rule.Node) {
      if (parent?.type === 'CallExpression') return runsLater(parent)
      return parent?.type === 'Property' && later.includes(nameOf(parent.key))
    }

    function note(callee: Node, isLate: () => boolean) {
      const within = places.at(-1)?.node
      if (within && callee.type === 'Identifier') calls.push({ callee, within, isLate })
    }

    /** The function that a name stands for, if this file has it. */
    function bodyOf(name: Identifier): Node | undefined {
      let scope: Scope.Scope | null = context.sourceCode.getScope(name)
      while (scope && !scope.set.has(name.name)) scope = scope.upper
      const node = scope?.set.get(name.name)?.defs[0]?.node as Node | undefined
      return node?.type === 'VariableDeclarator' ? (node.init ?? undefined) : node
    }

    return {
      onCodePathStart(_path, node) {
        places.push({ node, isLate: isForLater(node as Rule.Node), current: new Set(), awaited: new Set() })
      },
      onCodePathEnd: () => void places.pop(),
      onCodePathSegmentStart: (segment) => void places.at(-1)?.current.add(segment),
      onCodePathSegmentEnd: (segment) => void places.at(-1)?.current.delete(segment),
      'AwaitExpression:exit'() {
        const place = places.at(-1)
        place?.current.forEach((segment) => place.awaited.add(segment))
      },
      'CallExpression:exit'(node: CallExpression) {
        const place = places.at(-1)
        if (!place) return
        const parts = [...place.current]
        const isLate = place.isLate || parts.some((part) => place.awaited.has(part))
        note(node.callee, () => isLate || follows(parts, place.awaited))
        if (runsLater(node)) for (const argument of node.arguments) note(argument, () => true)
      },
      Property({ key, value }) {
        if (later.includes(nameOf(key))) note(value, () => true)
      },
      'Program:exit'() {
        const leading = new Set<Node | undefined>()
        const isLeading = ({ callee }: Call) => leads.includes(callee.name) || leading.has(bodyOf(callee))
        for (let known = -1; known < leading.size;) {
          known = leading.size
          for (const call of calls) if (!call.isLate() && isLeading(call)) leading.add(call.within)
        }
        for (const call of calls) {
          if (!call.isLate() || !isLeading(call)) continue
          const message = 'The user may have gone on by now. Use the function from useStillHere.'
          context.report({ node: call.callee, message })
        }
      },
    }
  },
}

export const screens = { rules: { 'still-here': stillHere } }
