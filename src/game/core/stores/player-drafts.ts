/** What the player typed or chose in forms that come and go. It is kept while they do, until it is sent or back at rest. */
import { type WritableComputedRef, computed, shallowReactive, shallowRef, watch } from 'vue'
import { arrivals } from '@/app/sending/after-reload'
import { keep, readKept } from '@/app/session/kept'
import { storedUserId } from '@/app/session/session-keys'

type Fields = Record<string, unknown>

interface Draft {
  value: Fields
  revision: number // raised by every change
  busy: boolean // something is being done with it
}

interface DraftBinding<Form extends object> {
  field<Name extends keyof Form & string>(name: Name): WritableComputedRef<Form[Name]>
  busy: WritableComputedRef<boolean>
  capture(): DraftCapture<Form>
}

/** The draft as it was when something began with it. */
export interface DraftCapture<Form extends object> {
  value: Form
  set<Name extends keyof Form & string>(name: Name, value: Form[Name]): void
  clear(): boolean // empties the form, unless it was edited since
  /** Gives what takes a sent text out of its field. What was typed behind it stays, and so does what has replaced it. */
  textIn(name: keyof Form & string): () => void
  finish(): void
}

const KEY = 'drafts'
const WITHIN_WORD = /^[\p{Lu}\p{Ll}\p{N}]{2}/u

/** What was typed behind the sent words; the whole text, if it is another one that only begins alike. */
function behind(text: string, words: string): string {
  const typed = text.trimStart()
  const isWhole = typed.startsWith(words) && !WITHIN_WORD.test(typed.slice(words.length - 1))
  return isWhole ? typed.slice(words.length).trimStart() : text
}

export type PlayerDrafts = ReturnType<typeof createPlayerDrafts>

export function createPlayerDrafts() {
  const drafts = shallowRef(shallowReactive(new Map<string, Draft>()))
  let writer = ''
  let player = storedUserId()

  function store(): void {
    if (storedUserId() !== player) return // what ends late is nothing to the next one
    const values = [...drafts.value].map(([key, { value }]) => [key, value])
    keep(KEY, values.length ? { writer, values } : null)
  }

  /** `key` may be a function, for a form whose target changes. */
  function bind<Form extends object>(key: string | (() => string), defaults: Form): DraftBinding<Form> {
    const initial: Fields = Object.fromEntries(Object.entries(defaults))
    const currentKey = () => (typeof key === 'function' ? key() : key)
    const held = () => drafts.value.get(currentKey())

    function open(at: string): Draft {
      const known = drafts.value.get(at)
      if (known) return known
      const draft = shallowReactive<Draft>({ value: { ...initial }, revision: 0, busy: false })
      drafts.value.set(at, draft)
      return draft
    }

    function change(at: string, draft: Draft, changes: Partial<Draft>): void {
      Object.assign(draft, changes)
      if (drafts.value.get(at) !== draft) return
      const atRest = !draft.busy && Object.keys(initial).every((name) => draft.value[name] === initial[name])
      if (atRest) drafts.value.delete(at)
      store()
    }

    const write = (at: string, draft: Draft, value: Fields) =>
      change(at, draft, { value, revision: draft.revision + 1 })

    return {
      field: <Name extends keyof Form & string>(name: Name) =>
        computed({
          get: () => (held()?.value[name] ?? defaults[name]) as Form[Name], // only bindings of this form write it
          set(value) {
            const at = currentKey()
            if ((drafts.value.get(at)?.value ?? initial)[name] === value) return
            const draft = open(at)
            write(at, draft, { ...draft.value, [name]: value })
          },
        }),
      busy: computed({
        get: () => held()?.busy ?? false,
        set(busy) {
          const at = currentKey()
          change(at, open(at), { busy })
        },
      }),
      capture() {
        const at = currentKey()
        const draft = open(at)
        const { revision } = draft
        return {
          value: { ...defaults, ...draft.value },
          set: (name, value) => write(at, draft, { ...draft.value, [name]: value }),
          clear() {
            const isAsItWas = draft.revision === revision
            if (isAsItWas) write(at, draft, { ...initial })
            return isAsItWas
          },
          textIn(name) {
            const typed = () => String(draft.value[name])
            const words = typed().trim()
            let isThere = true
            const stop = watch(typed, (text) => (isThere &&= text.trimStart().startsWith(words)), { flush: 'sync' })
            return () => {
              stop()
              if (isThere) write(at, draft, { ...draft.value, [name]: behind(typed(), words) })
            }
          },
          finish: () => change(at, draft, { busy: false }),
        }
      },
    }
  }

  function clear(): void {
    drafts.value = shallowReactive(new Map())
  }

  /** After a reload, what was on its way stands in its form again. Once it has arrived, it leaves. */
  function takeOutArrivals(): void {
    const said = arrivals.flat().filter((one): one is string => typeof one === 'string' && one !== '')
    const left = (one: unknown) => (typeof one === 'string' ? said.reduce(behind, one) : one)
    for (const [key, draft] of drafts.value) {
      if (draft.revision > 0) continue // edited since
      const value = Object.fromEntries(Object.entries(draft.value).map(([name, one]) => [name, left(one)]))
      if (Object.keys(value).every((name) => value[name] === draft.value[name])) continue
      if (Object.values(value).some((one) => typeof one === 'string' && one)) draft.value = value
      else drafts.value.delete(key)
    }
    store()
  }
  watch(arrivals, takeOutArrivals, { flush: 'sync' })

  return {
    bind,
    clear,
    /** Finds what the same writer has left, before a reload or a look at the account page. Nobody else ever sees it. */
    openFor(nextWriter: string): void {
      if (nextWriter === writer) return
      writer = nextWriter
      player = storedUserId()
      clear()
      const left = readKept(KEY)
      if (left?.writer === writer)
        for (const [key, value] of left.values)
          drafts.value.set(key, shallowReactive<Draft>({ value, revision: 0, busy: false }))
      takeOutArrivals()
    },
  }
}
