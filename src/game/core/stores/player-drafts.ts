/** What the player typed or chose in forms that come and go. It is kept while they do, until it is sent or back at rest. */
import { type WritableComputedRef, computed, shallowReactive, shallowRef, watch } from 'vue'
import { ARRIVED, arrivals } from '@/app/sending/after-reload'
import { keep, readKept } from '@/app/session/kept'
import { storedUserId } from '@/app/session/session-keys'

type Fields = Record<string, unknown>

interface Draft {
  value: Fields
  revision: number // raised by every change
  busy: boolean // something is being done with it
  sent?: Fields // what was last begun with, while it still stands there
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
  /** Takes the sent words out of their fields. What was typed behind them stays, and so does what has replaced them. */
  takeOut(): void
  finish(): void
}

const KEY = 'drafts'
const WITHIN_WORD = /^[\p{Lu}\p{Ll}\p{N}]{2}/u

const stillStands = (value: Fields, sent: Fields): boolean =>
  Object.entries(sent).every(
    ([name, words]) => typeof words !== 'string' || String(value[name]).trimStart().startsWith(words.trim()),
  )

/** What was typed behind the sent words; the whole text, if it is another one that only begins alike. */
function behind(text: string, sent: string): string {
  const [typed, words] = [text.trimStart(), sent.trim()]
  return WITHIN_WORD.test(typed.slice(words.length - 1)) ? text : typed.slice(words.length).trimStart()
}

const behindSent = ({ value, sent }: Draft): Fields =>
  Object.fromEntries(
    Object.entries(value).map(([name, text]) => {
      const words = sent?.[name]
      return [name, typeof text === 'string' && typeof words === 'string' && words ? behind(text, words) : text]
    }),
  )

export type PlayerDrafts = ReturnType<typeof createPlayerDrafts>

export function createPlayerDrafts() {
  const drafts = shallowRef(shallowReactive(new Map<string, Draft>()))
  let writer = ''
  let player = storedUserId()

  function store(): void {
    if (storedUserId() !== player) return // what ends late is nothing to the next one
    const values = [...drafts.value].map(([key, { value, sent }]) => [key, value, sent])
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

    function write(at: string, draft: Draft, value: Fields): void {
      const sent = draft.sent && stillStands(value, draft.sent) ? draft.sent : undefined
      change(at, draft, { value, sent, revision: draft.revision + 1 })
    }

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
        const { revision, value } = draft
        draft.sent = value
        store()
        return {
          value: { ...defaults, ...draft.value },
          set: (name, value) => write(at, draft, { ...draft.value, [name]: value }),
          clear() {
            const isAsItWas = draft.revision === revision
            if (isAsItWas) write(at, draft, { ...initial })
            return isAsItWas
          },
          takeOut() {
            if (draft.sent) write(at, draft, behindSent(draft))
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
    const said = new Set(arrivals.flat(2))
    for (const [key, draft] of drafts.value) {
      const words = Object.values(draft.sent ?? {}).flatMap((one) => (typeof one === 'string' ? one.trim() || [] : one))
      if (draft.revision > 0 || !words.some((one) => said.has(one))) continue // it is this page's, or still open
      draft.value = behindSent(draft)
      if (!Object.values(draft.value).some((text) => typeof text === 'string' && text)) drafts.value.delete(key)
    }
    store()
    if (writer) keep(ARRIVED, null)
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
        for (const [key, value, sent] of left.values)
          drafts.value.set(key, shallowReactive<Draft>({ value, sent, revision: 0, busy: false }))
      takeOutArrivals()
    },
  }
}
