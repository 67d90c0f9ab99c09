/** Runs the requests of a screen one at a time, and holds the error message of the last one. */
import { computed, onScopeDispose, ref, type Ref } from 'vue'
import { capitalized } from '@/app/format/capitalized'
import { apiErrorText } from '@/app/http/error-text'
import { apiErrorOf } from '@/app/http/request'
import { translate } from '@/app/messages/catalogue'
import { follow } from '@/app/sending/follow'
import { announce } from '@/app/sending/news'
import { NeverArrived, Unanswered } from '@/app/sending/unanswered'
import { keep, readKept } from '@/app/session/kept'
import { storedUserId } from '@/app/session/session'
import { useFocusAfter } from '@/ui-kit/focus/focus-after'
import { leaveSignedOutScreen } from './leave-signed-out-screen'
import { useErrorMessage, type ErrorMessage } from './error-message'
import { useStillOnScreen } from './still-on-screen'

export interface Task extends ErrorMessage {
  readonly busy: Readonly<Ref<boolean>>
  /**
   * Does nothing while another task is running. `action` is the key of the text that names the task in an error
   * message.
   */
  run<Result>(action: string, work: () => Promise<Result>): Promise<Result | undefined>
  /**
   * Sends a request that changes something. `done` runs after every success, even if the player has left the screen,
   * but not after a sign-out. `next` opens the next screen. If the success becomes known only after an error was shown,
   * `next` runs only if the player hasn't used the screen since the request was sent.
   */
  send<Receipt>(
    action: string,
    request: () => Promise<Receipt>,
    done: (receipt: Receipt) => unknown,
    next?: (receipt: Receipt) => unknown,
  ): Promise<void>
  /**
   * Opens another screen, unless the player has left this one. If that fails, `ScreenNotLoadedNotice` tells the player.
   */
  goOn(go: () => Promise<unknown>): Promise<void>
}

// If an action fails because the client is outdated, the page reloads with a newer client. If nobody is signed in, the
// name of the failed action is stored under this key, and the newer client shows the error.
const FOR_NEWER = 'for_newer_client'

export function useTask(): Task {
  const player = storedUserId()
  const isStillOnScreen = useStillOnScreen()
  const complaint = useErrorMessage()
  const jobs = ref(0)
  const busy = computed(() => jobs.value > 0)
  let presses = 0
  let isHere = true
  onScopeDispose(() => (isHere = false))
  useFocusAfter(busy)

  const cutOff = readKept(FOR_NEWER)
  if (cutOff) complaint.showFailure(new NeverArrived(), cutOff)
  keep(FOR_NEWER, null)

  function fail(failure: unknown, action: string): void {
    if (player === null && apiErrorOf(failure)?.appVersionStale) keep(FOR_NEWER, action)
    complaint.showFailure(failure, action)
  }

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
    if (player !== null && storedUserId() !== player) return void leaveSignedOutScreen()
    complaint.clearError()
    return occupy(job)
  }

  const run: Task['run'] = (action, work) =>
    begin(() =>
      work().catch((failure: unknown) => {
        fail(failure, action)
        return undefined
      }),
    )

  const send: Task['send'] = (action, request, done, next) =>
    begin(async () => {
      const press = ++presses
      // False after an error. If the request has succeeded after all, and the player hasn't used the screen meanwhile,
      // `follow` calls the `next` below, which sets this to true again.
      let opensNext = true
      let end: unknown
      await follow(request(), {
        done(receipt) {
          if (press === presses) complaint.clearError()
          end = occupy(async () => {
            await done(receipt)
            // `follow` calls the `next` below right after `done`, so `opensNext` has its final value here.
            if (opensNext) await next?.(receipt)
          })
        },
        next: () => void (opensNext = true),
        failed(failure) {
          opensNext = false
          if (press !== presses) return // the message on the screen belongs to a newer request
          if (isHere) return fail(failure, action)
          // While the outcome is unknown, no error is shown: `follow` reports the outcome if it becomes known.
          if (failure instanceof Unanswered && !apiErrorOf(failure)?.detail) return
          const news = { action: capitalized(translate(action)), text: apiErrorText(failure) }
          announce({ text: translate('common.news', news), isGood: false })
        },
      })
      await end
    })

  const goOn: Task['goOn'] = async (go) => void (isStillOnScreen() && (await go().catch(() => {})))

  return { ...complaint, busy, run, send, goOn }
}
