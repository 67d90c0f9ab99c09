/** What the buttons of the sign-in page do. */
import { onMounted, ref } from 'vue'
import { useRoute, useRouter } from 'vue-router'
import { isDeletionAsked } from '@/app/api/account-deletion'
import { loginAccount, registerAccount, registerGuest } from '@/app/api/auth'
import { isNativeApp } from '@/app/native/shell'
import { guestModeEnabled, startGuestSession } from '@/app/session/guest-session'
import { landAfterLogin } from '@/app/session/landing'
import { loginNoticeKey } from '@/app/session/login-route'
import { getAccessToken, isGuest, storedUserId, storeSessionResponse } from '@/app/session/session'
import { storeIfRoom } from '@/app/session/store-if-room'
import { identifyUser, trackEvent } from '@/app/telemetry/analytics'
import { loadNextScreens } from '../shared/load-ahead'
import { useTask } from '../shared/one-task-at-a-time'
import { waitForCodeDelivery } from './code-delivery'
import { useAddresses } from './credentials'

type SignInTab = 'login' | 'register'

const VISITED = 'landing_tracked'

export function useSignIn() {
  const route = useRoute()
  const router = useRouter()
  const { busy, error, run, goOn, showError, clearError } = useTask()
  const { typedEmail, signupEmail, resetEmail } = useAddresses()

  const guestKeep = isGuest() // a guest who registers here keeps the resident
  const showGuestOffer = guestModeEnabled() && !guestKeep
  const tab = ref<SignInTab>(guestKeep || route.query.tab === 'register' ? 'register' : 'login')
  const password = ref('')
  const guestStarting = ref(route.query.play === 'guest' && guestModeEnabled())

  const { reason } = route.query
  // A guest who requested a sign-up code may have registered without getting the answer.
  const mayBeRegistered = reason === 'guest' && signupEmail.value !== ''
  const notice = mayBeRegistered ? 'guest.ended_registering' : loginNoticeKey(reason)
  const isOver = reason === 'expired' || reason === 'guest'
  if (notice) showError(isOver && isDeletionAsked() ? 'pregame.account_delete.done_title' : notice)

  onMounted(() => {
    if (sessionStorage.getItem(VISITED) !== '1') {
      storeIfRoom(sessionStorage, VISITED, '1')
      trackEvent('auth.landing_visited')
    }
    if (guestStarting.value) void playAsGuest()
    const place = signupEmail.value ? 'completeSignup' : resetEmail.value && 'forgotPassword'
    const isBack = Boolean(router.options.history.state.forward)
    // The phone may have ended the app on the screen that asks for the e-mailed code: open that screen again.
    if (isNativeApp() && place && !isBack) void router.push({ name: place })
  })

  /** Shows the other tab, and stores it in the address, so that Back leads to the same tab. */
  function switchTab(to: SignInTab): void {
    if (busy.value || to === tab.value) return
    tab.value = to
    clearError()
    void router.replace({ query: { ...route.query, tab: to } })
  }

  async function playAsGuest(): Promise<void> {
    if (busy.value) return
    if (getAccessToken() !== null && !isGuest()) return showWhoIsSignedIn()
    guestStarting.value = true
    void loadNextScreens()
    await run('guest.title', async () => {
      await startGuestSession()
      // The session's cookie may still have signed in an account. The account page tells whose it is.
      await goOn(() => router.replace({ name: isGuest() ? 'guestEntry' : 'account' }))
    })
    guestStarting.value = false
  }

  /** Opens the account page, for when another browser tab has changed who is signed in. */
  const showWhoIsSignedIn = () => void router.replace({ name: 'account' })

  async function submitLogin(): Promise<void> {
    if (isGuest()) return showWhoIsSignedIn()
    const email = typedEmail.value.trim()
    if (!email || !password.value) return showError('pregame.login.error_missing_credentials')
    void loadNextScreens()
    await run('pregame.login.action_login', async () => {
      const grant = await loginAccount(email, password.value)
      const { user_id, is_admin, is_guest } = grant
      await storeSessionResponse(grant)
      signupEmail.value = resetEmail.value = ''
      identifyUser(user_id, { is_admin, is_guest })
      trackEvent('auth.login_succeeded', { user_id, is_admin })
      await goOn(async () => {
        await landAfterLogin(router, user_id, route.query.redirect)
        typedEmail.value = ''
      })
    })
  }

  async function submitRegister(): Promise<void> {
    // The session may have changed since this page was opened.
    if (guestKeep ? !isGuest() : storedUserId() !== null)
      return storedUserId() ? showWhoIsSignedIn() : location.assign('/?reason=guest')
    const email = typedEmail.value.trim()
    if (!email) return showError('pregame.login.error_missing_email')
    const { redirect } = route.query
    const query = { ...(guestKeep && { guest: 'keep' }), ...(redirect && { redirect }) }
    void loadNextScreens()
    await run('pregame.login.action_register', async () => {
      const delivery = await waitForCodeDelivery((guestKeep ? registerGuest : registerAccount)(email))
      if (typedEmail.value.trim() !== email) return
      if (delivery === 'failed') return showError('pregame.auth.send_failed')
      signupEmail.value = email.toLowerCase()
      if (delivery === 'sent') trackEvent('auth.signup_started')
      await goOn(() => router.push({ name: 'completeSignup', query, state: { isUnsure: delivery === 'unsure' } }))
    })
  }

  const wasSentHere = notice !== null
  return {
    guestKeep,
    showGuestOffer,
    wasSentHere,
    tab,
    typedEmail,
    password,
    busy,
    guestStarting,
    error,
    switchTab,
    playAsGuest,
    submitLogin,
    submitRegister,
  }
}
