/** Keeps the input of each form, even while the form is unmounted, until it is sent or has its default values again. */
import { type WritableComputedRef, computed, shallowReactive, shallowRef, watch } from 'vue'
import { DELIVERED_ARGS, deliveredArgs } from '@/app/sending/after-reload'
import { keep, readKept } from '@/app/session/kept'
import { storedUserId } from '@/app/session/session-keys'

type Fields = Record<string, unknown>

interface Draft {
  value: Fields
  revision: number // incremented by edits, so that `clear` notices them
  busy: boolean // the form is being sent
  sent: Fields[] // what each request sent; dropped when the draft no longer begins with it
}

/** All drafts that one player has for one resident, by form. */
interface Desk {
  player: string | null
  writer: string
  drafts: Map<string, Draft>
}

interface DraftBinding<Form extends object> {
  field<Name extends keyof Form & string>(name: Name): WritableComputedRef<Form[Name]>
  busy: WritableComputedRef<boolean>
  capture(): DraftCapture<Form>
}

/** The draft as it was when a request began. */
export interface DraftCapture<Form extends object> {
  value: Form
  set<Name extends keyof Form & string>(name: Name, value: Form[Name]): void
  clear(): boolean // empties the form, or returns false if it was edited meanwhile
  /** Removes the sent text from the form. Text that was typed after it or has replaced it stays. */
  takeOut(): void
  finish(): void
}

const KEY = 'drafts:'
const LETTERS = /^[\p{Lu}\p{Ll}\p{N}]*/u // only of languages with spaces between words, so not Chinese
const lettersAt = (text: string): number => LETTERS.exec(text)?.[0].length ?? 0

const wordsOf = (said: unknown): string => (typeof said === 'string' ? said.trim() : '')
const behind = (text: unknown, words: string): string => String(text).trimStart().slice(words.length)

/** How many letters have been added to the last sent word: 4 when "No" has become "Nobody". */
const grownOn = (text: unknown, words: string): number => lettersAt(words.slice(-1)) && lettersAt(behind(text, words))

/**
 * Whether the draft still begins with a sent text. Letters that are added to it one by one begin the next text. If more
 * appear at once, the player has replaced the sent text by another one that begins with the same letters.
 */
const stillStands = (sent: Fields, before: Fields, now: Fields): boolean =>
  Object.entries(sent).every(([name, said]) => {
    const [words, text] = [wordsOf(said), now[name]]
    if (!words) return true
    return String(text).trimStart().startsWith(words) && grownOn(text, words) - grownOn(before[name], words) <= 1
  })

/** Removes the text of one request from the draft, and from the other requests, whose text may begin with it. */
function withoutSent({ value, sent }: Draft, own: Fields): Pick<Draft, 'value' | 'sent'> {
  const rest = (fields: Fields): Fields =>
    Object.fromEntries(
      Object.entries(fields).map(([name, text]) => {
        const words = wordsOf(own[name])
        return [name, words ? behind(text, words).trimStart() : text]
      }),
    )
  const others = sent.filter((one) => one !== own)
  for (const other of others) Object.assign(other, rest(other))
  return { value: rest(value), sent: others }
}

/** A phone's keyboard may correct the last word once a blank follows it. The corrected text still counts as sent. */
function followCorrection(sent: Fields, before: Fields, now: Fields): void {
  for (const [name, said] of Object.entries(sent)) {
    const [words, text] = [wordsOf(said), String(now[name]).trimStart()]
    if (!words || text.startsWith(words) || wordsOf(before[name]) !== words) continue
    const head = words.slice(0, words.search(/\S+$/))
    const [, corrected] = /^(\S+)\s/.exec(text.slice(head.length)) ?? []
    if (corrected && text.startsWith(head)) sent[name] = head + corrected
  }
}

export type PlayerDrafts = ReturnType<typeof createPlayerDrafts>

export function createPlayerDrafts() {
  const deskOf = (writer: string): Desk => ({ player: storedUserId(), writer, drafts: shallowReactive(new Map()) })
  const desk = shallowRef(deskOf(''))
  let desks: Desk[] = [] // includes residents that the player has left: requests to them may still be running
  const ofFormerPage = new WeakSet<Fields>() // requests from before a reload

  function store({ player, writer, drafts }: Desk): void {
    if (storedUserId() !== player) return // the player has signed out meanwhile
    const values = [...drafts].map(([key, { value, sent }]) => [key, value, sent])
    keep(KEY + writer, values.length ? values : null)
  }

  /** `key` may be a function, for a form whose target changes. */
  function bind<Form extends object>(key: string | (() => string), defaults: Form): DraftBinding<Form> {
    const initial: Fields = Object.fromEntries(Object.entries(defaults))
    const currentKey = () => (typeof key === 'function' ? key() : key)
    const held = () => desk.value.drafts.get(currentKey())

    /** Returns the draft of the current key, with functions that change this draft even if the key changes later. */
    function open() {
      const [at, on] = [currentKey(), desk.value]
      const draft = on.drafts.get(at) ?? shallowReactive<Draft>({ value: initial, revision: 0, busy: false, sent: [] })
      on.drafts.set(at, draft)

      function change(changes: Partial<Draft>): void {
        Object.assign(draft, changes)
        if (on.drafts.get(at) !== draft) return
        const atRest = !draft.busy && Object.keys(initial).every((name) => draft.value[name] === initial[name])
        if (atRest) on.drafts.delete(at)
        store(on)
      }

      function write(value: Fields): void {
        for (const one of draft.sent) followCorrection(one, draft.value, value)
        const sent = draft.sent.filter((one) => stillStands(one, draft.value, value))
        change({ value, sent, revision: draft.revision + 1 })
      }
      return { on, draft, change, write }
    }

    return {
      field: <Name extends keyof Form & string>(name: Name) =>
        computed({
          get: () => (held()?.value[name] ?? defaults[name]) as Form[Name], // safe cast: only this form writes it
          set(value) {
            if ((held()?.value ?? initial)[name] === value) return
            const { draft, write } = open()
            write({ ...draft.value, [name]: value })
          },
        }),
      busy: computed({
        get: () => held()?.busy ?? false,
        set: (busy) => open().change({ busy }),
      }),
      capture() {
        const { on, draft, change, write } = open()
        const { revision, value } = draft
        const own = { ...value }
        draft.sent = [...draft.sent, own]
        store(on)
        return {
          value: { ...defaults, ...value },
          set: (name, to) => write({ ...draft.value, [name]: to }),
          clear() {
            const isAsItWas = draft.revision === revision
            if (isAsItWas) write(initial)
            return isAsItWas
          },
          takeOut() {
            if (draft.sent.includes(own)) change({ ...withoutSent(draft, own), revision: draft.revision + 1 })
          },
          finish: () => change({ busy: false }),
        }
      },
    }
  }

  /** Removes sent texts that a reload has restored, but that turn out to have reached the backend. */
  function takeOutDelivered(): void {
    const { writer, drafts } = desk.value
    const said = new Set(deliveredArgs.flat(2))
    const hasArrived = (sent: Fields): boolean =>
      Object.values(sent).some((one) => [one].flat().some((part) => part !== '' && said.has(wordsOf(part) || part)))
    for (const [key, draft] of drafts) {
      const arrived = draft.sent.filter((one) => ofFormerPage.has(one) && hasArrived(one))
      for (const own of arrived) Object.assign(draft, withoutSent(draft, own))
      if (arrived.length && !Object.values(draft.value).some((text) => typeof text === 'string' && text))
        drafts.delete(key)
    }
    store(desk.value)
    if (writer) keep(DELIVERED_ARGS, null)
  }
  watch(deliveredArgs, takeOutDelivered, { flush: 'sync' })

  return {
    bind,
    /** Forgets all drafts in memory, as a reload does. `openFor` reads the stored ones again. */
    clear(): void {
      desks = []
      desk.value = deskOf('')
    },
    /** Opens the drafts for a resident (`writer`), also those from before a reload. No other player sees them. */
    openFor(writer: string): void {
      desks = desks.filter(({ player }) => player === storedUserId())
      const left = desks.find((one) => one.writer === writer)
      desk.value = left ?? deskOf(writer)
      if (left) return
      desks.push(desk.value)
      for (const [key, value, sent] of readKept(KEY + writer) ?? []) {
        for (const one of sent) ofFormerPage.add(one)
        desk.value.drafts.set(key, shallowReactive<Draft>({ value, sent, revision: 0, busy: false }))
      }
      takeOutDelivered()
    },
  }
}
