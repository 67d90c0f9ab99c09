/** Calls to plugins of the phone app's native shell. A plugin may never answer, so most calls have a time limit. */
import { registerPlugin } from '@capacitor/core'
import { withinLimit } from './time-limit'

const LIMIT_MS = 10_000
const STALL_MS = 3 * 60_000

interface CallLimits<Plugin> {
  limitMs?: number
  waitsFor?: Partial<Record<keyof Plugin, 'a person' | 'progress'>> // calls without a time limit, and why
}

/** Registers the native plugin with this name. Call it only once per name, and export the result for other modules. */
export function shellPlugin<Plugin extends object>(name: string, manners?: CallLimits<Plugin>): Plugin {
  let plugin: Plugin | undefined
  return withLimits(() => (plugin ??= registerPlugin<Plugin>(name)), manners)
}

/** Adds time limits to the calls of a plugin from an npm package. `shellPlugin` adds them to all other plugins. */
export const withLimits = <Plugin extends object>(
  plugin: () => Plugin,
  { limitMs = LIMIT_MS, waitsFor = {} }: CallLimits<Plugin> = {},
): Plugin =>
  new Proxy(Object.create(null), {
    get(_, name) {
      const bridge: object = plugin()
      const call = Reflect.get(bridge, name)
      return name in waitsFor ? call : (...given: unknown[]) => withinLimit(limitMs, () => call(...given))
    },
  })

/** Runs a call that reports its progress with `moved`. Throws after three minutes without such a report. */
export const untilStalled = <Value>(work: (moved: () => void) => Promise<Value>): Promise<Value> =>
  withinLimit(STALL_MS, (_, moved) => work(moved))
