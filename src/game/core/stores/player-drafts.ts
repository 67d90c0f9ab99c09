/** What the player typed or chose in forms that come and go: it outlives the page, until it is sent or back at rest. */
import { type WritableComputedRef, computed, shallowReactive, shallowRef, watch } from 'vue'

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
  clear(): void // empties the form, unless it was edited since
  /** Gives what takes a sent text out of its field. What was typed behind it stays, and so does what has replaced it. */
  textIn(name: keyof Form & string): () => void
  finish(): void
}

const WITHIN_WORD = /^[\p{Lu}\p{Ll}\p{N}]{2}/u

export type PlayerDrafts = ReturnType<typeof createPlayerDrafts>

export function createPlayerDrafts() {
  const drafts = shallowRef(shallowReactive(new Map<string, Draft>()))
  let payment: { id: string; clear(): void } | null = null
  let writer = ''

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
      const atRest = !draft.busy && Object.keys(initial).every((name) => draft.value[name] === initial[name])
      if (atRest && drafts.value.get(at) === draft) drafts.value.delete(at)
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
            if (draft.revision === revision) write(at, draft, { ...initial })
          },
          textIn(name) {
            const typed = () => String(draft.value[name]).trimStart()
            const words = typed().trimEnd()
            let isThere = true
            const stop = watch(typed, (text) => (isThere &&= text.startsWith(words)), { flush: 'sync' })
            return () => {
              stop()
              const isWhole = !WITHIN_WORD.test(typed().slice(words.length - 1))
              if (isThere && isWhole)
                write(at, draft, { ...draft.value, [name]: typed().slice(words.length).trimStart() })
            }
          },
          finish: () => change(at, draft, { busy: false }),
        }
      },
    }
  }

  function clear(): void {
    drafts.value = shallowReactive(new Map())
    payment = null
  }

  return {
    bind,
    clear,
    /** Whoever comes back from the account page finds them; they are never shown to another resident. */
    keepOnlyOf(nextWriter: string): void {
      if (nextWriter !== writer) clear()
      writer = nextWriter
    },
    /** Whether anything would be lost with the page. */
    holdsInput: (): boolean => drafts.value.size > 0,
    /** For a page that is about to be loaded anew. What is being sent comes along: nobody knows yet whether it arrives. */
    pack(): Record<string, Fields> {
      payment?.clear() // it waits on the device
      return Object.fromEntries([...drafts.value].map(([key, { value }]) => [key, value]))
    },
    unpack(packed: Record<string, Fields>): void {
      for (const [key, value] of Object.entries(packed))
        drafts.value.set(key, shallowReactive<Draft>({ value, revision: 0, busy: false }))
    },
    /** The form of the payment under way; one at a time. */
    rememberPayment(id: string, { clear }: { clear(): void }): void {
      payment = { id, clear }
    },
    finishPayment(id: string, succeeded: boolean): void {
      if (payment?.id !== id) return
      if (succeeded) payment.clear()
      payment = null
    },
  }
}
