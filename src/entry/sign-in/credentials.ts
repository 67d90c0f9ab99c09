/** What the player types to sign in, and what the backend accepts of it. */
import { keptRef } from '@/app/session/kept'

/** Shared by the screens before the game: it is typed once, and is still there on the way back. */
export const useAddresses = () => ({
  typedEmail: keptRef('typed_email', ''),
  signupEmail: keptRef('signup_email', ''), // where the code for a sign-up went to; in lower case
  resetEmail: keptRef('reset_email', ''), // where that for a new password went to
})

export const isValidCode = (code: string): boolean => /^\d{6}$/.test(code)
export const isValidPassword = (password: string): boolean => /^[\x21-\x7e]{8,64}$/.test(password)
