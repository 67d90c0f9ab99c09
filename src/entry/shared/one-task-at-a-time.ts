/** One piece of work at a time, and what went wrong with it. */
import { computed, onScopeDispose, ref, type Ref } from 'vue'
import { useRouter } from 'vue-router'
import { capitalized } from '@/app/format/capitalized'
import { apiErrorText } from '@/app/http/error-text'
import { translate } from '@/app/messages/catalogue'
import { follow } from '@/app/sending/follow'
import { announce } from '@/app/sending/news'
import { Unanswered } from '@/app/sending/unanswered'
import { useFocusAfter } from '@/ui-kit/focus/focus-after'
import { rememberPlayer, showWhoIsSignedIn } from './player-changed'
import { useComplaint, type Complaint } from './shown-error'

export interface TaskOptions {
  forAnybody?: boolean
}

interface Task extends Complaint {
  readonly busy: Readonly<Ref<boolean>>
  /** Does nothing while work is running. `action` is the key of the text that names it should it fail. */
  run<Result>(action: string, work: () => Promise<Result>): Promise<Result | undefined>
  /** For what changes something: `done` also comes when its success is known late, and a screen left behind is no end. */
  send<Receipt>(action: string, request: () => Promise<Receipt>, done: (receipt: Receipt) => unknown): Promise<void>
}

/**
 * The work is done only for the player who opened the screen. `forAnybody` is for screens that change, or show, who is signed in.
 */
export function useTask({ forAnybody = false }: TaskOptions = {}): Task {
  const router = useRouter()
  const player = rememberPlayer()
  const complaint = useComplaint()
  const jobs = ref(0)
  const busy = computed(() => jobs.value > 0)
  let isHere = true
  onScopeDispose(() => (isHere = false))
  useFocusAfter(busy)

  async function occupy<Result>(job: () => Promise<Result>): Promise<Result> {
    jobs.value++
    try {
      return await job()
    } finally {
      jobs.value--
    }
  }

  async function begin<Result>(job: () => Promise<Result>): Promise<Result | undefined> {
    if (busy.value) return undefined
    complaint.clearError()
    return occupy(async () => {
      if (forAnybody || !player.wasReplaced()) return job()
      await showWhoIsSignedIn(router)
      return undefined
    })
  }

  const run: Task['run'] = (action, work) =>
    begin(() =>
      work().catch((failure: unknown) => {
        complaint.showFailure(failure, action)
        return undefined
      }),
    )

  const send: Task['send'] = (action, request, done) =>
    begin(async () => {
      let next: unknown
      let wasUnanswered = false
      const tellTheHouse = (text: string, isGood = false) =>
        announce({ text: translate('common.news', { action: capitalized(translate(action)), text }), isGood })
      await follow(request(), {
        done(receipt) {
          complaint.clearError()
          next = occupy(async () => done(receipt))
          if (wasUnanswered && !isHere) tellTheHouse(translate('common.done_after_all'), true)
        },
        failed(failure) {
          wasUnanswered = failure instanceof Unanswered
          if (isHere) complaint.showFailure(failure, action)
          else if (!wasUnanswered) tellTheHouse(apiErrorText(failure))
        },
      })
      await next
    })

  return { ...complaint, busy, run, send }
}
