/** The addresses that the player types to sign in, and the rules for codes and passwords. */
import { keptRef } from '@/app/session/kept'

/** The typed addresses, which the screens before the game share, and keep when the player leaves them. */
export const useAddresses = () => ({
  typedEmail: keptRef('typed_email', ''),
  signupEmail: keptRef('signup_email', ''), // where the code for a sign-up went to; in lower case
  resetEmail: keptRef('reset_email', ''), // where the code for a new password went to
})

export const isValidCode = (code: string): boolean => /^\d{6}$/.test(code)
export const isValidPassword = (password: string): boolean => /^[\x21-\x7e]{8,64}$/.test(password)
