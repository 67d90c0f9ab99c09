/*
 * Signs people up, in and out, and closes their accounts, in two tables of operations: one for
 * callers without a session, and one whose handlers receive the session's account. Most successful
 * routes end in `signIn`, which checks for a ban and opens a session before `grant` sets the
 * cookie and builds the answer; a refresh goes to `grant` directly with the token it came with.
 * Accounts, sessions and guest keys share one memory object. Hashing and checking passwords take
 * an `await`, during which other requests may change that memory, so handlers look things up or
 * check them again afterwards.
 */
import type { SessionGrant } from '@/app/session/session-grant'
import { isOperator, newNumber, residentsOf, runningOf, type Backend } from '../../backend'
import { closeAccount, retire } from '../../departures'
import { refuse } from '../../ground/refusal'
import { refuseField, type Fields } from '../../ground/request-fields'
import { digest, hashPassword, isPassword } from '../../ground/secrets'
import { LOCALES, type Locale } from '../../ground/words'
import type { Account, Memory } from '../../memory'
import { accessToken, accountIn, openSession, sessionOf, signOutEverywhere } from '../../sign-in/sessions'
import { firstAllowances } from '../../state/account/allowances'
import { tellCore } from '../../state/shown/tell'
import { DONE, type Call, type Operations, type SignedCall } from '../operation'

function emailIn(body: Fields): string {
  const email = body.text('email', 254).trim().toLowerCase()
  if (!/^[^\s@\p{C}]+@[^\s@\p{C}]+\.[^\s@\p{C}]+$/u.test(email)) {
    refuse(400, "This doesn't look like an e-mail address.", '这不像是一个邮箱地址。')
  }
  return email
}

/**
 * A missing password becomes '' and then fails the pattern, so it gets the same explanation as one
 * that is too short. The range from \x21 to \x7e is visible ASCII without the space, so "correct
 * horse" is refused and "correct-horse" passes.
 */
function newPasswordIn(body: Fields): string {
  const password = body.textOr('password', '', 200)
  if (!/^[\x21-\x7e]{8,64}$/.test(password)) {
    refuse(400, 'A password has 8 to 64 letters, digits or signs.', '密码须为 8 到 64 位字母、数字或符号。')
  }
  return password
}

/**
 * Guests have null as their address, so a search for a string never finds one.
 */
const withEmail = ({ accounts }: Memory, email: string) =>
  Object.values(accounts).find((account) => account.email === email)

function refuseTaken(memory: Memory, email: string) {
  if (withEmail(memory, email)) {
    refuse(409, 'This e-mail address already has an account. Please sign in.', '该邮箱已注册，请直接登录。')
  }
}

function refuseTakenToGuest(memory: Memory, email: string) {
  if (withEmail(memory, email)) {
    refuse(
      409,
      'This e-mail address already has an account. To sign in with it, delete this guest on the account page first.',
      '该邮箱已注册。如需登录该账号，请先在账号页删除当前游客。',
    )
  }
}

/**
 * Expects a password that is hashed already, or null for both sign-in fields of a guest. The
 * operator flag is worked out from the address here and then stored, so it has to be worked out
 * again when a guest gets an address.
 */
function addAccount(backend: Backend, locale: Locale, signIn: Pick<Account, 'email' | 'password'>): Account {
  const { memory } = backend
  const account: Account = {
    id: newNumber(memory),
    ...signIn,
    locale,
    createdAt: new Date().toISOString(),
    operator: isOperator(backend, signIn.email),
    banned: false,
    surveyAnswers: null,
    creations: {},
    ...firstAllowances(),
  }
  memory.accounts[account.id] = account
  return account
}

/**
 * Returns the answer to a successful sign-in, or to a request for a new access token. Also sets the session's cookie
 * again, so that it lasts longer: a guest has no password, and can't get back to its resident without the cookie.
 */
function grant({ backend, app, setCookie }: Call, account: Account, refreshToken: string): SessionGrant {
  setCookie(refreshToken)
  account.signedInAt = new Date().toISOString()
  // A call with `app` set also gets the refresh token in the body. For other calls a falsy value
  // is spread, which adds no field, and the cookie alone carries the token.
  return {
    access_token: accessToken(backend.memory, refreshToken, backend.tokenSeries),
    ...(app && { refresh_token: refreshToken }),
    user_id: account.id,
    is_admin: account.operator,
    is_guest: account.email === null,
    locale: account.locale,
  }
}

function refuseBanned({ banned }: Account) {
  if (banned) refuse(403, 'This account is banned.', '该账号已被封禁。')
}

/**
 * The ban is checked before `openSession`, so a banned account is refused without leaving a
 * session behind.
 */
function signIn(call: Call, account: Account) {
  refuseBanned(account)
  return grant(call, account, openSession(call.backend.memory, account))
}

/**
 * Returns the account if the request has its password. The account may be deleted or get a new password
 * during the check, so it is looked up again afterwards.
 */
async function provenOwner({ backend: { memory, guesses }, body }: Call, email: string): Promise<Account | null> {
  const given = body.text('password', 200)
  // Counted before the `await`, so guesses sent at the same moment are all counted before the
  // first of them is checked. A right password clears the count below.
  guesses.count(`password ${email}`)
  const kept = withEmail(memory, email)?.password
  const isRight = await isPassword(given, kept)
  const account = withEmail(memory, email)
  // If a reset finishes during the check, the stored hash differs from `kept`, and the old
  // password no longer proves anything.
  if (!isRight || !account || account.password !== kept) return null
  guesses.forgive(`password ${email}`)
  return account
}

/**
 * Writes null and doesn't delete the entry: `POST /auth/guest` answers a null with 410, but would
 * make a new guest for a key it has no entry for.
 */
function spendGuestKey({ guests }: Memory, account: Account) {
  for (const [key, id] of Object.entries(guests)) if (id === account.id) guests[key] = null
}

export const openAccounts: Operations<Call> = {
  'POST /auth/register': ({ backend, body }) => {
    const email = emailIn(body)
    refuseTaken(backend.memory, email)
    backend.codes.send('sign-up', email)
    return { delivery: 'sent' }
  },

  'POST /auth/complete-signup': async (call) => {
    const { backend, body } = call
    const email = emailIn(body)
    const locale = body.oneOf('locale', LOCALES)
    const code = body.text('code', 6)
    const password = await hashPassword(newPasswordIn(body))
    // Nothing is awaited from here until the account is stored, so two requests for one address
    // can't both add it. The code is redeemed after this check, so a taken address is refused
    // before the code is touched.
    refuseTaken(backend.memory, email)
    backend.codes.redeem('sign-up', email, code)
    return signIn(call, addAccount(backend, locale, { email, password }))
  },

  'POST /auth/login': async (call) => {
    const account = await provenOwner(call, emailIn(call.body))
    // An unknown address and a wrong password get the same answer.
    if (!account) return refuse(401, 'The e-mail address or the password is wrong.', '邮箱或密码不正确。')
    return signIn(call, account)
  },

  'POST /auth/refresh': (call) => {
    const { backend, refreshToken } = call
    const account = refreshToken && accountIn(backend.memory, sessionOf(refreshToken))
    if (!account) return refuse(401, 'Please sign in again.', '请重新登录。')
    // This route bypasses `signIn`, so it needs its own check: an account may be banned while its
    // session still exists.
    refuseBanned(account)
    return grant(call, account, refreshToken)
  },

  'POST /auth/logout': ({ backend, refreshToken, setCookie }) => {
    // Without a token there is no session to delete, but the cookie is cleared all the same.
    if (refreshToken) delete backend.memory.sessions[sessionOf(refreshToken)]
    setCookie(null)
    return DONE
  },

  /** The answer doesn't reveal whether the address has an account. */
  'POST /auth/forgot-password': ({ backend, body }) => {
    const email = emailIn(body)
    if (withEmail(backend.memory, email)?.password) backend.codes.send('password', email)
    return { delivery: 'sent' }
  },

  'POST /auth/reset-password': async ({ backend, body }) => {
    const email = emailIn(body)
    const code = body.text('code', 6)
    const password = await hashPassword(newPasswordIn(body))
    backend.codes.redeem('password', email, code)
    // The account may have been deleted since the code was sent, so it is looked up after the last
    // `await`.
    const account = withEmail(backend.memory, email)
    if (!account) return refuse(404, 'This account was deleted.', '该账号已注销。')
    account.password = password
    backend.guesses.forgive(`password ${email}`)
    // Ends the sessions that were opened with the old password. The answer opens no new one, so
    // the player signs in with the new password.
    signOutEverywhere(backend.memory, account)
    return DONE
  },

  'POST /auth/guest/probe': () => DONE,

  'POST /auth/guest': (call) => {
    const { backend, body } = call
    const { memory } = backend
    const locale = body.oneOf('locale', LOCALES)
    const key = body.text('key', 64)
    if (!/^[\da-f]{64}$/.test(key)) refuseField('key')
    // Has three outcomes: undefined for a new key, null for a spent one, and otherwise the number
    // of the guest's account. Memory holds the key's digest, not the key itself.
    const known = memory.guests[digest(key)]
    if (known === null) return refuse(410, 'This guest has moved on.', '该游客已注册或关闭。')
    // The same key sent twice finds the same guest, and doesn't make a second one. A key whose
    // account no longer exists gets a new guest.
    const guest = memory.accounts[known ?? 0] ?? addAccount(backend, locale, { email: null, password: null })
    memory.guests[digest(key)] = guest.id
    return signIn(call, guest)
  },
}

const profile = ({ id, email, locale, createdAt }: Account) => ({
  user_id: id,
  email: email ?? '',
  is_guest: email === null,
  created_at: createdAt,
  locale,
  shop_enabled: true,
})

function refuseRegistered({ account }: SignedCall) {
  if (account.email !== null) refuse(409, 'This guest is registered already.', '该游客已注册。')
}

export const accounts: Operations = {
  'GET /auth/me': ({ account }) => profile(account),

  'PATCH /auth/me/preferences': ({ backend, account, body }) => {
    account.locale = body.oneOf('locale', LOCALES)
    // The language is kept on the account and on each of its residents, so both have to change
    // together.
    for (const { world, resident } of residentsOf(backend, account)) {
      resident.reads = account.locale
      tellCore(runningOf(backend, world).stage, resident)
    }
    return profile(account)
  },

  'POST /auth/guest/register': (call) => {
    const email = emailIn(call.body)
    refuseRegistered(call)
    refuseTakenToGuest(call.backend.memory, email)
    call.backend.codes.send('sign-up', email)
    return { delivery: 'sent' }
  },

  'POST /auth/guest/complete-signup': async (call) => {
    const { backend, body, account } = call
    const email = emailIn(body)
    const code = body.text('code', 6)
    const password = await hashPassword(newPasswordIn(body))
    // Both checks come after the hashing, as the same guest may have registered, or somebody else
    // may have taken the address, in the meantime.
    refuseRegistered(call)
    refuseTakenToGuest(backend.memory, email)
    backend.codes.redeem('sign-up', email, code)
    // Changes the existing account in place, so its number stays the same and whatever refers to
    // that number still fits. The guest key is spent next, since from now on the password is the
    // way in.
    Object.assign(account, { email, password, operator: isOperator(backend, email) })
    spendGuestKey(backend.memory, account)
    return signIn(call, account)
  },

  'POST /auth/guest/presence': ({ body, played }) => {
    played(body.text('role_id')).resident.seenAt = new Date().toISOString()
    return DONE
  },

  'POST /auth/delete-account': async (call) => {
    const { backend, account, body } = call
    const { memory } = backend
    // A guest has no password to prove who is asking, so a flag confirms the deletion instead.
    if (account.email === null) {
      if (!body.flag('confirm_guest_deletion')) refuse(400, 'Please confirm the deletion.', '请确认删除。')
    } else if (!(await provenOwner(call, account.email))) {
      refuse(401, 'The password is wrong.', '密码不正确。')
    }
    // The list is taken before the owners are cleared, because both loops and the count in the
    // answer use it. The account itself is closed after its residents, sessions and guest key are
    // dealt with.
    const mine = residentsOf(backend, account)
    for (const citizen of mine) retire(memory, citizen, 'account_deleted')
    for (const { resident } of mine) resident.owner = null
    signOutEverywhere(memory, account)
    spendGuestKey(memory, account)
    closeAccount(memory, account)
    call.setCookie(null)
    return { queued_active_roles: mine.length }
  },
}
