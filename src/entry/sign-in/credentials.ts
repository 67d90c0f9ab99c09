/** What the player types to sign in, and what the backend accepts of it. */
import { customRef } from 'vue'

/** It belongs to the tab, and outlives a reload: a phone may drop the page while its player reads the mail. */
const keptAddress = (key: string) =>
  customRef<string>((track, trigger) => ({
    get() {
      track()
      return sessionStorage.getItem(key) ?? ''
    },
    set(email) {
      if (email) sessionStorage.setItem(key, email)
      else sessionStorage.removeItem(key)
      trigger()
    },
  }))

/** Shared by the screens before the game: it is typed once, and is still there on the way back. */
export const typedEmail = keptAddress('typed_email')

/** Where the code for a sign-up went to, and that for a new password; in lower case. */
export const signupEmail = keptAddress('signup_email')
export const resetEmail = keptAddress('reset_email')

export const isValidCode = (code: string): boolean => /^\d{6}$/.test(code)
export const isValidPassword = (password: string): boolean => /^[\x21-\x7e]{8,64}$/.test(password)
