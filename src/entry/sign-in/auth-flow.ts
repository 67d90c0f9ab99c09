/** The two forms that need a code from a mail: the end of a sign-up, and a new password. */
import { computed, onScopeDispose, reactive, ref, watch } from 'vue'
import { onBeforeRouteLeave, useRoute, useRouter, type RouteMeta } from 'vue-router'
import {
  completeAccountSignup,
  completeGuestSignup,
  registerAccount,
  registerGuest,
  requestPasswordReset,
  resetPassword,
} from '@/app/api/auth'
import { plainDigits } from '@/app/format/typed'
import { apiErrorOf } from '@/app/http/request'
import { translate } from '@/app/messages/catalogue'
import { announce } from '@/app/sending/news'
import { watchScreen } from '@/app/sending/untouched-screen'
import { cachedMe, fetchMe } from '@/app/session/account-profile'
import { landAfterAuthFlow, landAfterLogin } from '@/app/session/landing'
import {
  clearStoredSession,
  getAccessToken,
  isAdmin,
  isGuest,
  logout,
  storedUserId,
  storeSessionResponse,
} from '@/app/session/session'
import type { SessionGrant } from '@/app/session/session-grant'
import { markSurveyPassed } from '@/app/session/survey-gate'
import { identifyUser, trackEvent } from '@/app/telemetry/analytics'
import { useTask } from '../shared/one-task-at-a-time'
import { gotNoAnswer, waitForCodeDelivery } from './code-delivery'
import { isValidCode, isValidPassword, useAddresses } from './credentials'

type AuthFlow = NonNullable<RouteMeta['authFlow']>
type AuthFlowStep = 'email' | 'code-password' | 'done' | 'error'

const hasAccount = (): boolean => getAccessToken() !== null && !isGuest()

export function useAuthFlow() {
  const route = useRoute()
  const router = useRouter()
  const { busy, error, run, send, goOn, showError, showFailure, clearError } = useTask()
  const { typedEmail, signupEmail, resetEmail } = useAddresses()

  const flow = ref<AuthFlow>('complete-signup')
  const signsUp = computed(() => flow.value === 'complete-signup')
  const guestKeep = computed(() => route.query.guest === 'keep')

  const step = ref<AuthFlowStep>('email')
  const email = ref('') // the address that the code went to
  const form = reactive({ code: '', password: '', confirmation: '' })
  const success = ref('') // text key of the success message
  const submitting = ref(false) // the account is being created, changed or opened; the Back link does nothing meanwhile
  let isLost = false // no answer came to the submitted form, so the player is asked to try the new password
  let isHere = true

  function initAuthFlowStep(_address: string, before?: string): void {
    if (!route.meta.authFlow) return // already on the way to another screen
    flow.value = route.meta.authFlow
    if (before) clearError()
    success.value = ''
    email.value = (signsUp.value ? signupEmail : resetEmail).value
    if (signsUp.value && hasAccount()) return void enterAccount()
    if (signsUp.value && guestKeep.value && !isGuest()) return stop('guest.identity_changed')
    if (signsUp.value && !email.value) return stop('pregame.auth.restart_signup')
    if (signsUp.value && guestKeep.value) void enterIfRegistered()
    step.value = email.value ? 'code-password' : 'email'
    if (router.options.history.state.isUnsure) showError('pregame.auth.code_unsure')
  }

  /** Ends the form: all that the player can still do is go to the sign-in page. */
  function stop(reason: string): void {
    showError(reason)
    step.value = 'error'
  }

  async function sendResetCode(): Promise<void> {
    const address = typedEmail.value.trim()
    if (!address) return showError('pregame.login.error_missing_email')
    await run('pregame.auth.action_forgot', async () => {
      const delivery = await waitForCodeDelivery(requestPasswordReset(address))
      if (!isHere || typedEmail.value.trim() !== address) return
      if (delivery === 'failed') return showError('pregame.auth.send_failed')
      email.value = resetEmail.value = address.toLowerCase()
      step.value = 'code-password'
      if (delivery === 'sent') success.value = 'pregame.auth.code_sent'
      else showError('pregame.auth.code_unsure')
    })
  }

  async function resendCode(): Promise<void> {
    const request = signsUp.value ? (guestKeep.value ? registerGuest : registerAccount) : requestPasswordReset
    success.value = '' // the message was about the previous code
    const old = form.code
    await run('pregame.auth.action_resend', async () => {
      const delivery = await waitForCodeDelivery(request(email.value))
      if (delivery !== 'sent') return showError(`pregame.auth.${delivery === 'failed' ? 'send_failed' : 'code_unsure'}`)
      if (form.code === old) form.code = '' // else the player has already typed the new code
      success.value = 'pregame.auth.code_resent'
    })
  }

  async function submitCodeAndPassword(): Promise<void> {
    if (busy.value) return
    if (signsUp.value && hasAccount() && (await enterAccount())) return
    form.code = plainDigits(form.code)
    if (!isValidCode(form.code)) return showError('pregame.auth.code_rule')
    if (!isValidPassword(form.password)) return showError('pregame.auth.password_rule')
    if (form.confirmation !== form.password) return showError('pregame.auth.password_mismatch')
    success.value = ''
    isLost = false
    submitting.value = true
    await (signsUp.value ? signUp() : setNewPassword())
    submitting.value = false
    if (isLost && isHere) showError('pregame.auth.try_password')
    else if (isLost) announce({ text: translate('pregame.auth.try_password'), isGood: false })
  }

  const newPassword = () => ({ email: email.value, code: form.code, password: form.password })

  /**
   * Handles the failure of a request with a new password. If no answer came, the backend may have stored the password,
   * so the player is asked to try it. A guest who signs up is not asked: the client itself finds out whether the
   * request took effect.
   */
  function noteLoss(failure: unknown): never {
    isLost = gotNoAnswer(failure) && !guestKeep.value
    // If the backend gave a reason, throws the backend's error without the `Unanswered` around it. For a guest, the
    // `Unanswered` is needed: through it, the client finds out whether the request took effect.
    throw isLost || guestKeep.value ? failure : (apiErrorOf(failure) ?? failure)
  }

  async function setNewPassword(): Promise<void> {
    await run('pregame.auth.action_reset', async () => {
      if (hasAccount() && !cachedMe()) await fetchMe().catch(() => {}) // missing if another tab signed in
      await resetPassword(newPassword()).catch(noteLoss)
      // A new password ends every session of its account.
      if (cachedMe()?.email?.toLowerCase() === email.value) clearStoredSession()
      typedEmail.value = email.value
      form.code = resetEmail.value = ''
      success.value = 'pregame.auth.reset_done'
      step.value = 'done'
    })
  }

  async function signUp(): Promise<void> {
    const keepsGuest = guestKeep.value
    if (keepsGuest !== isGuest())
      // This happens after a sign-in or sign-out in another browser tab.
      return keepsGuest ? stop('guest.identity_changed') : void router.replace({ name: 'account' })

    async function enter(made: SessionGrant | 'registered'): Promise<void> {
      try {
        if (made !== 'registered') await storeSessionResponse(made)
        // The session stays the same. `fetchMe` also stores that the player is no guest any more.
        else await fetchMe().catch(() => {})
      } catch (failure) {
        showFailure(failure, 'pregame.login.action_login')
        step.value = 'error'
        return
      }
      const user_id = Number(storedUserId())
      identifyUser(user_id, { is_admin: isAdmin(), is_guest: isGuest() })
      trackEvent('auth.signup_completed', { user_id })
      if (!keepsGuest) return
      // The player goes on without the survey. If it is due, it opens once the backend answers with status 428.
      markSurveyPassed()
      trackEvent('auth.guest_registered', { user_id })
    }

    const complete = keepsGuest ? completeGuestSignup : completeAccountSignup
    const request = () => complete(newPassword()).catch(noteLoss)
    await send('pregame.auth.action_signup', request, enter, land)
  }

  const land = () =>
    goOn(async () => {
      const { redirect } = route.query
      if (step.value === 'error') return
      if (guestKeep.value) await landAfterAuthFlow(router, redirect)
      else await landAfterLogin(router, Number(storedUserId()), redirect, true)
    })

  /**
   * Opens the signed-in account. Returns false, and keeps the form, if it belongs to somebody else: another tab has signed
   * them in. A guest's form ends instead, because this browser has no guest any more.
   */
  async function enterAccount(): Promise<boolean> {
    let isSamePlayer = true
    step.value = 'code-password'
    submitting.value = true
    await run('pregame.login.action_login', async () => {
      isSamePlayer = !email.value || (await fetchMe()).email?.toLowerCase() === email.value
      if (isSamePlayer) await land()
    })
    submitting.value = false
    if (!isSamePlayer && guestKeep.value) stop('guest.identity_changed')
    return isSamePlayer || guestKeep.value
  }

  /** Opens the account if the guest was registered by a request whose answer was lost. */
  async function enterIfRegistered(): Promise<void> {
    const isUntouched = watchScreen()
    await fetchMe().catch(() => {}) // if the guest is registered by now, this stores it for `hasAccount`
    if (hasAccount() && isUntouched()) await enterAccount()
  }

  /**
   * Opens the sign-in page; for a guest, its tab for signing up. If an account is signed in, opens the account page
   * instead, because another tab may have signed in somebody else.
   */
  async function leaveAuthFlow(): Promise<void> {
    if (submitting.value) return
    if (isGuest()) {
      const { redirect } = route.query
      const query = { guest: 'keep', tab: 'register', ...(redirect && { redirect }) }
      return void (await router.replace({ name: 'login', query }))
    }
    // A sign-up whose answer was lost may have set a session cookie. `logout` deletes the cookie, and the next sign-in
    // waits for that.
    if (getAccessToken() === null) logout().catch(() => {})
    signupEmail.value = ''
    await router.replace(hasAccount() ? { name: 'account' } : '/')
  }

  watch(() => route.fullPath, initAuthFlowStep, { immediate: true })
  onBeforeRouteLeave(() => {
    isHere = false
    resetEmail.value = ''
  })
  onScopeDispose(() => {
    if (hasAccount()) signupEmail.value = typedEmail.value = ''
  })

  return {
    flow,
    guestKeep,
    step,
    typedEmail,
    email,
    form,
    busy,
    submitting,
    error,
    success,
    sendResetCode,
    resendCode,
    submitCodeAndPassword,
    leaveAuthFlow,
  }
}
