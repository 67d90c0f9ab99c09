import { defineConfig } from 'vitest/config'
import { BaseSequencer, type TestSpecification } from 'vitest/node'
import client from './vite.config.ts'

const LONG_TESTS = [
  /\/e2e\/([\w-]+\/|scene|game-history|gallery|sprites|exactly-once|page-trial)/,
  /\/(bad-input|fault-trial|tour|life|draw|places|memory-file|profiles|sheets|past|economy-pages)\.test/,
]

/** Starts long test files first, so that none runs alone at the end. Vitest knows durations only after a first run. */
class LongestFirst extends BaseSequencer {
  override async sort(files: TestSpecification[]): Promise<TestSpecification[]> {
    const sorted = await super.sort(files)
    const isLong = ({ moduleId }: TestSpecification) => LONG_TESTS.some((names) => names.test(moduleId))
    return [...sorted.filter(isLong), ...sorted.filter((file) => !isLong(file))]
  }
}

export default defineConfig({
  ...client,
  test: {
    sequence: { sequencer: LongestFirst },
    maxWorkers: '100%',
    projects: [
      {
        extends: true,
        resolve: { alias: { phaser: '/node_modules/phaser/dist/phaser.esm.js' } }, // Node can't run Phaser's sources
        test: {
          name: 'unit',
          include: ['{src,dev}/**/*.test.ts'], // client code, for which happy-dom provides a page
          environment: 'happy-dom',
          setupFiles: 'src/app/testing/page.ts',
          pool: 'vmForks', // every file has globals and modules of its own, without a process of its own
          restoreMocks: true,
          testTimeout: 60_000, // long, because the machine may be busy
        },
      },
      {
        extends: true,
        test: {
          name: 'unit-node',
          include: ['{art,local-world,scripts}/**/*.test.ts'],
          globalSetup: 'local-world/testing/young-worlds.ts',
          isolate: false, // a file reuses the modules that others have loaded
          restoreMocks: true,
          testTimeout: 60_000,
        },
      },
      {
        extends: true,
        test: {
          name: 'browser',
          include: ['e2e/**/*.test.ts'],
          globalSetup: ['local-world/testing/young-worlds.ts'],
          testTimeout: 900_000, // only ends tests that hang
          hookTimeout: 900_000,
          expect: { poll: { timeout: 90_000 } },
          isolate: false, // a file reuses the modules that others have loaded, but has a city of its own
          maxWorkers: 8,
          retry: process.env.CI ? 1 : 0, // in CI, nobody is there to run a failed test again
        },
      },
    ],
  },
})
