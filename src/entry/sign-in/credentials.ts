/** The e-mail addresses that the player types to sign in, and the rules for codes and passwords. */
import { keptRef } from '@/app/session/kept'

/** The screens for signing in and up share these addresses. They are stored, so that they survive a reload. */
export const useAddresses = () => ({
  typedEmail: keptRef('typed_email', ''),
  signupEmail: keptRef('signup_email', ''), // address that the sign-up code was mailed to, in lower case
  resetEmail: keptRef('reset_email', ''), // address that the code for a new password was mailed to, in lower case
})

export const isValidCode = (code: string): boolean => /^\d{6}$/.test(code)
export const isValidPassword = (password: string): boolean => /^[\x21-\x7e]{8,64}$/.test(password)
