/** The two ways through a mailed code: finishing a sign-up, and setting a new password. */
import { computed, reactive, ref, watch } from 'vue'
import { onBeforeRouteLeave, useRoute, useRouter, type RouteMeta } from 'vue-router'
import {
  completeAccountSignup,
  completeGuestSignup,
  endOldSession,
  loginAccount,
  registerAccount,
  registerGuest,
  requestPasswordReset,
  resetPassword,
  type CodeDelivery,
  type SignUp,
} from '@/app/api/auth'
import { landAfterAuthFlow, landAfterLogin } from '@/app/session/landing'
import { getAccessToken, isGuest, logout, storeSessionResponse } from '@/app/session/session'
import type { SessionGrant } from '@/app/session/session-grant'
import { markSurveyPassed } from '@/app/session/survey-gate'
import { identifyUser, trackEvent } from '@/app/telemetry/analytics'
import { useCreateOnce } from '../shared/create-once'
import { rememberPlayer, showWhoIsSignedIn } from '../shared/player-changed'
import { useStaying } from '../shared/still-on-screen'
import { authDeliveryStatus } from './code-sent'
import { isValidCode, isValidPassword, resetEmail, signupEmail, typedEmail } from './credentials'

type AuthFlow = NonNullable<RouteMeta['authFlow']>
type AuthFlowStep = 'email' | 'code-password' | 'done' | 'error'

const isGrant = (made: SignUp): made is SessionGrant => made.access_token !== undefined

function noteSignUp({ user_id, is_admin, is_guest }: SessionGrant, keepsGuest: boolean): void {
  identifyUser(user_id, { is_admin, is_guest })
  trackEvent('auth.signup_completed', { user_id })
  if (!keepsGuest) return
  markSurveyPassed()
  trackEvent('auth.guest_registered', { user_id })
}

export function useAuthFlow() {
  const route = useRoute()
  const router = useRouter()
  const player = rememberPlayer()
  const isStaying = useStaying()
  const sending = useCreateOnce({ forAnybody: true })
  const { busy, done, error, send, runThenGo, showError, showFailure, clearError } = sending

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
      email.value = resetEmail.read()
      step.value = email.value ? 'code-password' : 'email'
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

  async function mailCode(action: string, request: () => Promise<CodeDelivery>, sent: () => void): Promise<void> {
    success.value = '' // what was said of the last code is not true of this one yet
    await send(action, request, ({ delivery }) => {
      if (authDeliveryStatus(delivery) === 'sent') sent()
      else showError('pregame.auth.send_failed')
    })
  }

  async function sendResetCode(): Promise<void> {
    const address = typedEmail.value.trim()
    if (!address) return showError('pregame.login.error_missing_email')
    const request = () => requestPasswordReset(address)
    await mailCode('pregame.auth.action_forgot', request, () => {
      email.value = address.toLowerCase()
      resetEmail.save(address)
      success.value = 'pregame.auth.code_sent'
      step.value = 'code-password'
    })
  }

  async function resendCode(): Promise<void> {
    const request = signsUp.value ? (guestKeep.value ? registerGuest : registerAccount) : requestPasswordReset
    await mailCode(
      'pregame.auth.action_resend',
      () => request(email.value),
      () => {
        form.code = ''
        success.value = 'pregame.auth.code_resent'
      },
    )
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
    const request = () => resetPassword(email.value, form.code, form.password)
    await send('pregame.auth.action_reset', request, () => {
      endOldSession()
      form.code = ''
      resetEmail.forget()
      success.value = 'pregame.auth.reset_done'
      step.value = 'done'
    })
  }

  async function signUp(): Promise<void> {
    const keepsGuest = guestKeep.value
    if (keepsGuest && !done.value && player.wasReplaced()) return stop('guest.identity_changed')
    if (!keepsGuest && isGuest()) return showWhoIsSignedIn(router) // of another tab
    const { redirect } = route.query
    const [address, password] = [email.value, form.password]
    const complete = keepsGuest ? completeGuestSignup : completeAccountSignup
    let userId: number | null = null // until the player is in

    async function enter(made: SignUp): Promise<void> {
      signupEmail.forget()
      typedEmail.value = ''
      if (!isGrant(made) && !keepsGuest && !isStaying()) return // whoever has gone back signs in for themselves
      try {
        const grant = isGrant(made) ? made : await loginAccount(address, password)
        await storeSessionResponse(grant)
        userId = grant.user_id
        noteSignUp(grant, keepsGuest)
      } catch (failure) {
        showFailure(failure, 'pregame.login.action_login')
        step.value = 'error'
      }
    }

    async function land(): Promise<void> {
      if (userId === null) return
      await (keepsGuest ? landAfterAuthFlow(router, redirect) : landAfterLogin(router, userId, redirect))
    }

    await runThenGo('pregame.auth.action_signup', () => complete(address, form.code, password), land, enter)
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
    if (player.wasReplaced()) return showWhoIsSignedIn(router)
    if (getAccessToken() === null) logout().catch(() => {}) // there may be a cookie left; the next sign-in waits for it
    signupEmail.forget()
    await router.replace('/') // from where the signed-in are led on
  }

  watch(() => route.fullPath, initAuthFlowStep, { immediate: true })
  onBeforeRouteLeave(resetEmail.forget)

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
