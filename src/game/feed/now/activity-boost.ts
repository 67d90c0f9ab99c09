/** Spending energy to shorten what the resident is doing: one energy for a game minute. */
import { computed, onScopeDispose, ref, watch } from 'vue'
import { boostWithEnergy, type EnergyBoost, fetchEnergyBalance } from '@/app/api/shop'
import { actionErrorText } from '@/app/http/error-text'
import { translate } from '@/app/messages/catalogue'
import { NeverArrived, Unanswered } from '@/app/sending/unanswered'
import { createAsyncResource } from '@/game/core/stores/async-resource'
import { useGameStore } from '@/game/core/stores/game-store'
import { useReplacingToast } from '@/game/navigation/toasts/replacing-toast'
import { useRequestFeedback } from '@/game/shared/messages/request-feedback'
import { useViewerActivity } from './viewer-activity'

let last: EnergyBoost | null = null

/**
 * Returns the boost to send. After a request without an answer, returns the same boost again if it is large enough and
 * the player has enough energy. An equal boost is sent with the same request id, so the backend can't count it twice.
 */
function boostOf(role_id: string, activity_id: string, energy: number, held: number): EnergyBoost {
  const isSame = last?.role_id === role_id && last.activity_id === activity_id
  if (!last || !isSame || energy > last.energy || last.energy > held) last = { role_id, activity_id, energy }
  return last
}

export function useActivityBoost() {
  const game = useGameStore()
  const say = useReplacingToast()
  const tell = useRequestFeedback(say)
  const activity = useViewerActivity()

  const confirming = ref(false)
  const sending = ref(false)
  const { data: balance, error, load, reset } = createAsyncResource<number | null>(null)
  const hadEnergy = ref(false) // whether the last loaded balance was above 0; a failed reload doesn't change this

  const subject = computed(() => `${game.currentRoleId}:${activity.value?.activity_id}`)
  const available = computed(() => Boolean(activity.value?.boostable) && game.canOperate)
  const isOver = computed(() => game.feedActivityProgress === 1) // an ended activity stays until the next one begins
  const minutesNeeded = computed(() => {
    const seconds = activity.value?.duration_seconds ?? 0
    const left = Math.round(seconds * (1 - (game.feedActivityProgress ?? 0))) // or 3.0000001 minutes would count as 4
    return seconds > 0 ? Math.max(1, Math.ceil(left / 60)) : 0
  })
  const minutesCovered = computed(() => Math.min(minutesNeeded.value, Math.max(0, balance.value ?? 0)))

  const loadBalance = () => load(async () => (await fetchEnergyBalance()).energy)
  watch(error, (failure) => {
    if (!failure || !confirming.value || balance.value !== null) return // nobody is waiting for the balance
    confirming.value = false
    say(actionErrorText(failure, translate('shop.error')))
  })

  function ask(): void {
    confirming.value = true
    reset()
    void loadBalance()
  }

  async function confirm(): Promise<void> {
    const [roleId, activityId, held] = [game.currentRoleId, activity.value?.activity_id, balance.value]
    if (sending.value || !roleId || !activityId || !held || minutesCovered.value <= 0) return
    const isAbout = subject.value
    const energy = Math.min(held, minutesNeeded.value + 1) // one more, because `minutesNeeded` may be rounded down
    const boost = boostOf(roleId, activityId, energy, held)
    const forget = () => void (last = last === boost ? null : last)
    sending.value = true
    await tell(boostWithEnergy(boost), {
      action: 'shop.boost',
      successText: ({ isRepeat }) => translate(isRepeat ? 'common.done_after_all' : 'shop.boost_sent'),
      done(answer) {
        forget()
        reset(answer.energy) // also cancels a running load, whose balance may be older
        if (isAbout === subject.value) confirming.value = false // so that a second press can't send another boost
      },
      failed(error) {
        if (error instanceof Unanswered || error instanceof NeverArrived) return
        forget()
        void loadBalance() // the energy may have been spent on another device
      },
    })
    sending.value = false
  }

  const cancel = () => void (confirming.value = false)
  watch(subject, cancel)
  // Closes the confirmation when the activity has ended. It stays open while a boost is being sent: the boost may have
  // ended the activity, and the player is still waiting for the result.
  watch([isOver, sending], () => isOver.value && !sending.value && cancel())
  watch(balance, (energy) => (hadEnergy.value = energy === null ? hadEnergy.value : energy > 0), { flush: 'sync' })
  watch(available, () => available.value && balance.value === null && loadBalance(), { immediate: true })

  const onVisible = () => document.visibilityState === 'visible' && available.value && loadBalance()
  document.addEventListener('visibilitychange', onVisible)
  onScopeDispose(() => document.removeEventListener('visibilitychange', onVisible))

  const isOffered = computed(() => available.value && (confirming.value || (hadEnergy.value && !isOver.value)))
  return { isOffered, confirming, sending, balance, minutesNeeded, minutesCovered, ask, cancel, confirm }
}
