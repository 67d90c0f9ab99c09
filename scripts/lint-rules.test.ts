/** Tries the linter's configuration on a made-up source tree of one-line files. */
import { spawnSync } from 'node:child_process'
import { copyFileSync, mkdirSync, mkdtempSync, rmSync, symlinkSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { dirname, join, resolve } from 'node:path'
import { beforeAll, expect, test } from 'vitest'

const from = (path: string) => `export { thing } from '${path}'`
const lazily = (path: string) => `void loadCode(() => import('${path}'))`

const readBy = (code: string) => `import { getRecap } from '@/app/api/recap'\nimport { load } from './x'\n${code}`

const CASES: [file: string, code: string, expected: string | null][] = [
  ['app/start/up.ts', from('@/ui-kit/tokens/x'), 'lower layers'],
  ['app/start/relative.ts', from('../../game/core/x'), 'lower layers'],
  ['app/routes/routes.ts', lazily('@/entry/worlds/X.vue'), null],
  ['app/native/purchase-flows.ts', lazily('@/game/player/shop/x'), null],
  ['app/messages/catalogue.ts', from('@/game/shell/surfaces'), 'lower layers'],
  ['app/application.ts', from('../../art/x'), 'not shipped'],
  ['app/api/screen.ts', `export type { Thing } from '@/game/feed/x'`, 'lower layers'],
  ['app/api/types.ts', `export type { Thing } from '@/game/core/world/records'`, null],
  ['app/api/code.ts', from('@/game/core/world/records'), 'lower layers'],
  ['ui-kit/components/X.vue', lazily('@/game/core/x'), 'lower layers'],
  ['game/core/world/neighbour.ts', from('@/ui-kit/x'), 'lower layers'],
  ['game/sprites/up.ts', from('../navigation/x'), 'lower layers'],
  ['game/navigation/up.ts', from('@/game/shared/items/x'), 'lower layers'],
  ['game/shared/items/up.ts', from('../../phone/x'), 'lower layers'],
  ['game/feed/rows/neighbour.ts', lazily('../../scene/x'), 'lower layers'],
  ['game/scene/Up.vue', `import X from '@/game/shell/X.vue'\nvoid X`, 'lower layers'],
  ['game/scene/actor/own.ts', from('../map/x'), null],
  ['game/scene/actor/far.ts', from('@/game/scene/map/x'), null],
  ['game/shell/down.ts', lazily('@/game/feed/X.vue'), null],
  ['game/weather/new-folder.ts', from('@/app/x'), 'Add this folder'],
  ['entry/roles/neighbour.ts', from('@/game/shell/x'), 'lower layers'],
  ['entry/roles/outside.ts', from('../../../local-world/city'), 'not shipped'],
  ['game/feed/fake.ts', from('./testing/x'), 'not shipped'],
  ['game/feed/fake.test.ts', from('@/game/scene/testing/x'), null],
  ['game/feed/testing/city.ts', from('../../../../local-world/city'), null],
  ['../local-world/ground/up.ts', from('../state/money/purse'), 'lower layers'],
  ['../local-world/state/up.ts', from('../life/live'), 'lower layers'],
  ['game/feed/new.ts', 'export const signal = AbortSignal.timeout(1)', 'oldest supported browsers'],
  ['game/feed/newest.ts', 'export const id = crypto.randomUUID()', 'newId()'],
  ['game/feed/newer.ts', 'export const copy = structuredClone([])', 'oldest supported browsers'],
  ['game/feed/by-hand.ts', readBy(`export const show = async () => load(await getRecap('mei'))`), 'to a loader'],
  [
    'game/feed/half.ts',
    readBy(`const fetchIt = () => getRecap('mei')\nvoid load(fetchIt)\nvoid fetchIt()`),
    'to a loader',
  ],
  ['game/feed/handed-over.ts', readBy(`void load(async () => (await getRecap('mei')).timeline)`), null],
]

let complaints: { filename: string }[] = []

beforeAll(() => {
  const folder = mkdtempSync(join(tmpdir(), 'lint-rules-'))
  copyFileSync('.oxlintrc.json', join(folder, '.oxlintrc.json'))
  symlinkSync(resolve('scripts'), join(folder, 'scripts')) // where our own rules are
  for (const [name, code] of CASES) {
    const file = join(folder, 'src', name)
    mkdirSync(dirname(file), { recursive: true })
    writeFileSync(file, name.endsWith('.vue') ? `<script setup lang="ts">\n${code}\n</script>` : code)
  }
  const linter = [resolve('node_modules/oxlint/bin/oxlint'), '--format=json']
  complaints = JSON.parse(spawnSync(process.execPath, linter, { cwd: folder, encoding: 'utf8' }).stdout).diagnostics
  rmSync(folder, { recursive: true })
}, 60_000)

test.each(CASES)('the linter reports $2 for the file %s: %s', (file, _, expected) => {
  const reported = complaints.filter(({ filename }) => filename === join('src', file)).map((all) => JSON.stringify(all))
  expect(reported).toEqual(expected ? [expect.stringContaining(expected)] : [])
})
