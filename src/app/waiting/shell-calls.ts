/** The door to the native shell of the phone app. A plugin may never answer, so each call to it ends. */
import { registerPlugin } from '@capacitor/core'
import { withinLimit } from './time-limit'

const LIMIT_MS = 10_000
const STALL_MS = 3 * 60_000

interface Manners<Plugin> {
  limitMs?: number
  waitsFor?: Partial<Record<keyof Plugin, 'a person' | 'progress'>> // such a call takes as long as it takes
}

/** The plugin of that name, on the phone. Once per name: whoever else needs it imports it from there. */
export function shellPlugin<Plugin extends object>(name: string, manners?: Manners<Plugin>): Plugin {
  let plugin: Plugin | undefined
  return withLimits(() => (plugin ??= registerPlugin<Plugin>(name)), manners)
}

/** For a plugin that its own package registers. */
export const withLimits = <Plugin extends object>(
  plugin: () => Plugin,
  { limitMs = LIMIT_MS, waitsFor = {} }: Manners<Plugin> = {},
): Plugin =>
  new Proxy(Object.create(null), {
    get(_, name) {
      const bridge: object = plugin()
      const call = Reflect.get(bridge, name)
      return name in waitsFor ? call : (...given: unknown[]) => withinLimit(limitMs, () => call(...given))
    },
  })

/** For a call that tells its progress: it fails when nothing has moved for minutes. */
export const untilStalled = <Value>(work: (moved: () => void) => Promise<Value>): Promise<Value> =>
  withinLimit(STALL_MS, (_, moved) => work(moved))
