// A lint rule: a folder may import only from the layers below its own.
import { posix, relative } from 'node:path'

/** From the lowest to the highest. Folders in the same layer must not import from each other. */
const LAYERS = [
  'src/app',
  'src/game/core src/ui-kit',
  'src/game/sprites',
  'src/game/navigation',
  'src/game/shared',
  'src/game/scene src/game/feed src/game/player src/game/dossier src/game/phone src/game/city',
  'src/game/shell src/entry src/admin',
].map((layer) => layer.split(' '))

const isUnlisted = (file) =>
  file.startsWith('src/') && file !== 'src/main.ts' && !LAYERS.flat().some((folder) => isIn(file)(folder))

/** The layers of the local city. Types may be imported from higher ones. */
const CITY_LAYERS = ['/ground', '/catalogue', '/texts', '/state', '/life', ''].map((folder) => [`local-world${folder}`])

const EXCEPTIONS = [
  ['src/app/routes/routes.ts', /\.vue$/], // the screens
  ['src/app/messages/catalogue.ts', /\/texts\//], // the texts of the first load
  ['src/app/native/purchase-flows.ts', /^src\/game\/player\//], // the shop's purchase code
  ['src/app/application.ts', /^src\/ui-kit\/kit\.css$/],
]
const isException = (file, target) => EXCEPTIONS.some(([one, targets]) => file === one && targets.test(target))

const NOT_SHIPPED = /^(?!src\/)|\/testing\/|\.(test|bench)(\.ts)?$/
const isIn = (path) => (folder) => path.startsWith(`${folder}/`) || path === folder

/** Whether the target is in a higher layer than the file, or in another folder of the same layer. */
function isNotBelow(file, target, layers) {
  const [from, to] = [file, target].map((path) => layers.findIndex((folders) => folders.some(isIn(path))))
  return from >= 0 && to >= from && layers[from].find(isIn(file)) !== layers[to].find(isIn(target))
}

/** Returns the imported file's path from the root of the repository, or null for a package. */
function targetOf(file, source) {
  if (source.startsWith('.')) return posix.join(posix.dirname(file), source)
  return /^(@|\/src)\//.test(source) ? source.replace(/^(@|\/src)/, 'src') : null
}

function create(context) {
  const file = relative(context.cwd, context.filename).replaceAll('\\', '/')

  function check(node, isType) {
    const target = node.source?.value && targetOf(file, node.source.value)
    if (!target || isException(file, target)) return
    const report = (message) => context.report({ node: node.source, message })
    if (file.startsWith('src/') && NOT_SHIPPED.test(target))
      report('This file is not shipped with the client: move what the client needs into src/.')
    if (isUnlisted(file)) report('Add this folder to its layer in scripts/layers-lint.js.')
    const isAllowedType =
      isType && (file.startsWith('local-world/') || /^src\/app\/api\/.*src\/game\/core\//.test(file + target))
    if (!isAllowedType && (isNotBelow(file, target, LAYERS) || isNotBelow(file, target, CITY_LAYERS)))
      report('Import only from lower layers: move the code down, or let the higher layer register a callback.')
  }

  const hasOnlyTypes = ({ importKind, exportKind, specifiers = [] }) =>
    (importKind ?? exportKind) === 'type' ||
    (specifiers.length > 0 && specifiers.every((one) => one.importKind === 'type'))

  return {
    ImportDeclaration: (node) => check(node, hasOnlyTypes(node)),
    ExportNamedDeclaration: (node) => check(node, hasOnlyTypes(node)),
    ExportAllDeclaration: (node) => check(node, hasOnlyTypes(node)),
    ImportExpression: (node) => check(node, false),
  }
}

export default { meta: { name: 'layers' }, rules: { imports: { create } } }
