/** Keeps the input of forms, even while they are unmounted, until it is sent or has its default values again. */
import { type WritableComputedRef, computed, shallowReactive, shallowRef, watch } from 'vue'
import { DELIVERED_ARGS, deliveredArgs } from '@/app/sending/after-reload'
import { keep, readKept } from '@/app/session/kept'
import { storedUserId } from '@/app/session/session-keys'

type Fields = Record<string, unknown>

interface Draft {
  value: Fields
  revision: number // incremented by edits, so that `clear` notices them
  busy: boolean // the form is being sent
  // What was sent, but is still in the form, because its request hasn't succeeded yet.
  sent: Fields[]
}

interface ResidentDrafts {
  player: string | null
  residentKey: string // world id and role id
  drafts: Map<string, Draft>
}

interface DraftBinding<Form extends object> {
  field<Name extends keyof Form & string>(name: Name): WritableComputedRef<Form[Name]>
  busy: WritableComputedRef<boolean>
  capture(): DraftCapture<Form>
}

/** The draft as it was when a request began, with functions that change the form afterwards. */
export interface DraftCapture<Form extends object> {
  value: Form
  set<Name extends keyof Form & string>(name: Name, value: Form[Name]): void
  clear(): boolean // restores the default values, or returns false if the form was edited meanwhile
  /** Removes the sent text from the form. Text that was typed after it or has replaced it stays. */
  takeOut(): void
  finish(): void
}

const KEY = 'drafts:'
const LETTERS = /^[\p{Lu}\p{Ll}\p{N}]*/u // no Chinese characters: Chinese has no spaces between words
const lettersAt = (text: string): number => LETTERS.exec(text)?.[0].length ?? 0

const wordsOf = (said: unknown): string => (typeof said === 'string' ? said.trim() : '')
const behind = (text: unknown, words: string): string => String(text).trimStart().slice(words.length)

/** How many letters have been added to the last sent word: 4 when "No" has become "Nobody". */
const grownOn = (text: unknown, words: string): number => lettersAt(words.slice(-1)) && lettersAt(behind(text, words))

/**
 * Whether the draft still begins with the sent text. Letters that the player types after it, one by one, don't change
 * that. But if "No" becomes "Nobody" at once, another word has replaced the sent text.
 */
const stillStands = (sent: Fields, before: Fields, now: Fields): boolean =>
  Object.entries(sent).every(([name, said]) => {
    const [words, text] = [wordsOf(said), now[name]]
    if (!words) return true
    return String(text).trimStart().startsWith(words) && grownOn(text, words) - grownOn(before[name], words) <= 1
  })

/**
 * Removes the sent text `own` from the start of the draft, and from the start of the other texts in `sent`, because the
 * draft must still begin with each of them.
 */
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

/** Phones correct a word once a blank follows it. If the word has been sent, this corrects it in `sent`, too. */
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
  const noDraftsFor = (residentKey: string): ResidentDrafts => ({
    player: storedUserId(),
    residentKey,
    drafts: shallowReactive(new Map()),
  })
  const currentDrafts = shallowRef(noDraftsFor(''))
  let allDrafts: ResidentDrafts[] = [] // also for residents shown earlier: their forms may still be sending
  const ofFormerPage = new WeakSet<Fields>() // what forms had sent before the page was reloaded

  function store({ player, residentKey, drafts }: ResidentDrafts): void {
    if (storedUserId() !== player) return // a late answer must not store drafts after a sign-out
    const values = [...drafts].map(([key, { value, sent }]) => [key, value, sent])
    keep(KEY + residentKey, values.length ? values : null)
  }

  /** A function as `key` lets one form keep several drafts, such as one for each tab of the wallet. */
  function bind<Form extends object>(key: string | (() => string), defaults: Form): DraftBinding<Form> {
    const initial: Fields = Object.fromEntries(Object.entries(defaults))
    const currentKey = () => (typeof key === 'function' ? key() : key)
    const held = () => currentDrafts.value.drafts.get(currentKey())

    /** Returns the draft of the current key, with functions that change this draft even if the key changes later. */
    function open() {
      const [at, on] = [currentKey(), currentDrafts.value]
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
          // The cast is safe, because all forms that use the same key have the same fields.
          get: () => (held()?.value[name] ?? defaults[name]) as Form[Name],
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

  /**
   * If the page reloads before a request is answered, the restored draft still contains the sent text. This removes the
   * text from the draft once it is known that the request took effect.
   */
  function takeOutDelivered(): void {
    const { residentKey, drafts } = currentDrafts.value
    const said = new Set(deliveredArgs.flat(2))
    const hasArrived = (sent: Fields): boolean =>
      Object.values(sent).some((one) => [one].flat().some((part) => part !== '' && said.has(wordsOf(part) || part)))
    for (const [key, draft] of drafts) {
      const arrived = draft.sent.filter((one) => ofFormerPage.has(one) && hasArrived(one))
      for (const own of arrived) Object.assign(draft, withoutSent(draft, own))
      if (arrived.length && !Object.values(draft.value).some((text) => typeof text === 'string' && text))
        drafts.delete(key)
    }
    store(currentDrafts.value)
    if (residentKey) keep(DELIVERED_ARGS, null)
  }
  watch(deliveredArgs, takeOutDelivered, { flush: 'sync' })

  return {
    bind,
    /** Forgets all drafts in memory, as a reload does. `openFor` reads the stored ones again. */
    clear(): void {
      allDrafts = []
      currentDrafts.value = noDraftsFor('')
    },
    /** Opens the drafts for a resident, also those from before a reload. No other player sees them. */
    openFor(residentKey: string): void {
      allDrafts = allDrafts.filter(({ player }) => player === storedUserId())
      const left = allDrafts.find((one) => one.residentKey === residentKey)
      currentDrafts.value = left ?? noDraftsFor(residentKey)
      if (left) return
      allDrafts.push(currentDrafts.value)
      for (const [key, value, sent] of readKept(KEY + residentKey) ?? []) {
        for (const one of sent) ofFormerPage.add(one)
        currentDrafts.value.drafts.set(key, shallowReactive<Draft>({ value, sent, revision: 0, busy: false }))
      }
      takeOutDelivered()
    },
  }
}
