// A read of the backend stands in a function that is handed to a loader of `src/game/core/stores/`, which repeats it
// after an outage. A function named `fetch…` is a read itself: whoever calls it hands it over.
const API = /\/app\/api\/|-requests$/
const READ = /^(get|list|fetch|sync|search)[A-Z]/
const LOADER = /^(load|create|useVersionedLoad)/
const NAMING = ['Property', 'AssignmentPattern', 'VariableDeclarator', 'FunctionDeclaration']

const nameOf = ({ name, id, key, left, property }) => name ?? (id ?? key ?? left ?? property)?.name

function create(context) {
  const { sourceCode } = context

  /** Climbs to the loader's call, or to the name of the function that the read stands in. */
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

  /** Where it is used by hand. */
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
            message: `Hand ${variable.name} to a loader of core/stores/: it repeats what an outage has kept away.`,
          })
    },
  }
}

export default { meta: { name: 'loaders' }, rules: { reads: { create } } }
