// A lint rule: code that reads from the backend must be in a function that is passed to a loader of
// `src/game/core/stores/`, which repeats it after an outage. A function named `fetch…` counts as a read itself, so its
// callers must pass it to a loader.
const API = /\/app\/api\/|-requests$/
const READ = /^(get|list|fetch|sync|search)[A-Z]/
const LOADER = /^(load|create|useVersionedLoad)/
const NAMING = ['Property', 'AssignmentPattern', 'VariableDeclarator', 'FunctionDeclaration']

const nameOf = ({ name, id, key, left, property }) => name ?? (id ?? key ?? left ?? property)?.name

function create(context) {
  const { sourceCode } = context

  /** Whether a read is in a function that is passed to a loader. For `fetch…` functions, checks all their uses. */
  function isHandedOver(node, seen) {
    const { parent } = node
    if (!parent) return false
    if (parent.type === 'TSTypeQuery') return true
    const isFunction = /Function|^Identifier/.test(node.type)
    if (isFunction && parent.arguments?.includes(node) && LOADER.test(nameOf(parent.callee))) return true
    const isNamed = NAMING.includes(parent.type) && (isFunction || parent.type === 'FunctionDeclaration')
    if (!isNamed) return isHandedOver(parent, seen)
    const name = nameOf(parent)
    const variable = sourceCode.getDeclaredVariables(parent).find((one) => one.name === name)
    return name.startsWith('fetch') && (!variable || findLoose(variable, seen).length === 0)
  }

  /** Returns the places where a read is used without a loader. */
  function findLoose(variable, seen = new Set()) {
    if (seen.has(variable)) return []
    seen.add(variable)
    return variable.references.filter(({ identifier, init }) => !init && !isHandedOver(identifier, seen))
  }

  return {
    ImportDeclaration(node) {
      if (!API.test(node.source.value)) return
      for (const variable of sourceCode.getDeclaredVariables(node).filter(({ name }) => READ.test(name)))
        for (const { identifier } of findLoose(variable))
          context.report({
            node: identifier,
            message: `Pass ${variable.name} to a loader from core/stores/, which repeats it after an outage.`,
          })
    },
  }
}

export default { meta: { name: 'loaders' }, rules: { reads: { create } } }
