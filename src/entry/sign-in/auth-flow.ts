/** The two ways through a mailed code: finishing a sign-up, and setting a new password. */
import { computed, reactive, ref, watch } from 'vue'
import { useRoute, useRouter, type RouteMeta } from 'vue-router'
import {
  completeAccountSignup,
  completeGuestSignup,
  registerAccount,
  registerGuest,
  requestPasswordReset,
  resetPassword,
  type CodeDelivery,
} from '@/app/api/auth'
import { sendErrorText } from '@/app/api/lost-answer'
import { landAfterAuthFlow, landAfterLogin } from '@/app/session/landing'
import { isGuest, logout, storeSessionResponse } from '@/app/session/session'
import type { SessionGrant } from '@/app/session/session-grant'
import { markSurveyPassed } from '@/app/session/survey-gate'
import { identifyUser, trackEvent } from '@/app/telemetry/analytics'
import { rememberPlayer } from '../shared/screen-player'
import { useErrand } from '../shared/errand'
import { authDeliveryStatus } from './auth-delivery'
import { isValidCode, isValidPassword, signupEmail, typedEmail } from './credentials'

type AuthFlow = NonNullable<RouteMeta['authFlow']>
type AuthFlowStep = 'email' | 'code-password' | 'done' | 'error'

export function useAuthFlow() {
  const route = useRoute()
  const router = useRouter()
  const player = rememberPlayer()
  const errand = useErrand({ once: true, forAnybody: true, explain: sendErrorText })
  const { busy, done, error, run, runThenGo, showError, showFailure, clearError } = errand

  const flow = ref<AuthFlow>('complete-signup')
  const signsUp = computed(() => flow.value === 'complete-signup')
  const guestKeep = computed(() => route.query.guest === 'keep')

  const step = ref<AuthFlowStep>('email')
  const email = ref('') // the address that the code went to
  const form = reactive({ code: '', password: '', confirmation: '' })
  const success = ref('') // key of the text
  const submitting = ref(false) // the account is being made or changed: there is no way back until it is

  function initAuthFlowStep(): void {
    if (!route.meta.authFlow) return // already on the way to another screen
    flow.value = route.meta.authFlow
    clearError()
    success.value = ''
    if (!signsUp.value) {
      step.value = 'email'
      return
    }
    if (guestKeep.value && !isGuest()) return stop('guest.identity_changed')
    email.value = signupEmail.read()
    if (!email.value) return stop('pregame.auth.restart_signup')
    step.value = 'code-password'
  }

  /** Nothing on this screen helps any more; the way on is to sign in. */
  function stop(reason: string): void {
    showError(reason)
    step.value = 'error'
  }

  async function mailCode(action: string, request: () => Promise<CodeDelivery>): Promise<boolean> {
    success.value = '' // what was said of the last code is not true of this one yet
    const answer = await run(action, request)
    if (!answer) return false
    if (authDeliveryStatus(answer.delivery) === 'sent') return true
    showError('pregame.auth.send_failed')
    return false
  }

  async function sendResetCode(): Promise<void> {
    const address = typedEmail.value.trim()
    if (!address) return showError('pregame.login.error_missing_email')
    if (!(await mailCode('pregame.auth.action_forgot', () => requestPasswordReset(address)))) return
    email.value = address.toLowerCase()
    success.value = 'pregame.auth.code_sent'
    step.value = 'code-password'
  }

  async function resendCode(): Promise<void> {
    const request = signsUp.value ? (guestKeep.value ? registerGuest : registerAccount) : requestPasswordReset
    if (!(await mailCode('pregame.auth.action_resend', () => request(email.value)))) return
    form.code = ''
    success.value = 'pregame.auth.code_resent'
  }

  async function submitCodeAndPassword(): Promise<void> {
    if (busy.value) return
    if (!isValidCode(form.code)) return showError('pregame.auth.code_rule')
    if (!isValidPassword(form.password)) return showError('pregame.auth.password_rule')
    if (form.confirmation !== form.password) return showError('pregame.auth.password_mismatch')
    submitting.value = true
    await (signsUp.value ? signUp() : setNewPassword())
    submitting.value = false
  }

  async function setNewPassword(): Promise<void> {
    await run('pregame.auth.action_reset', async () => {
      await resetPassword(email.value, form.code, form.password)
      form.code = ''
      success.value = 'pregame.auth.reset_done'
      step.value = 'done'
    })
  }

  async function signUp(): Promise<void> {
    if (guestKeep.value && !done.value && player.wasReplaced()) return stop('guest.identity_changed')
    if (!guestKeep.value && isGuest()) return void (await router.replace({ name: 'account' })) // of another tab
    const { redirect } = route.query
    await runThenGo('pregame.auth.action_signup', makeAccount, async (userId) => {
      if (userId === null) return
      await (guestKeep.value ? landAfterAuthFlow(router, redirect) : landAfterLogin(router, userId, redirect))
    })
  }

  /** Null when the account exists, and only the way into it failed. */
  async function makeAccount(): Promise<number | null> {
    const complete = guestKeep.value ? completeGuestSignup : completeAccountSignup
    const grant = await complete(email.value, form.code, form.password)
    signupEmail.forget()
    typedEmail.value = ''
    try {
      await enter(grant)
      return grant.user_id
    } catch (failure) {
      showFailure(failure, 'pregame.login.action_login')
      step.value = 'error'
      return null
    }
  }

  async function enter(grant: SessionGrant): Promise<void> {
    const { user_id, is_admin, is_guest } = grant
    await storeSessionResponse(grant)
    identifyUser(user_id, { is_admin, is_guest })
    trackEvent('auth.signup_completed', { user_id })
    if (guestKeep.value) {
      markSurveyPassed()
      trackEvent('auth.guest_registered', { user_id })
    }
  }

  /** To the sign-in page, which only a guest may see while signed in. */
  async function leaveAuthFlow(): Promise<void> {
    if (submitting.value) return
    const { redirect } = route.query
    if (isGuest()) {
      await router.replace({
        name: 'login',
        query: { guest: 'keep', tab: 'register', ...(redirect && { redirect }) },
      })
      return
    }
    if (player.wasReplaced()) return void (await router.replace({ name: 'account' }))
    logout().catch(() => {}) // the next sign-in waits for it
    signupEmail.forget()
    await router.replace('/')
  }

  watch(() => route.fullPath, initAuthFlowStep, { immediate: true })

  return {
    flow,
    guestKeep,
    step,
    email,
    form,
    busy,
    error,
    success,
    sendResetCode,
    resendCode,
    submitCodeAndPassword,
    leaveAuthFlow,
  }
}
