/** What the player types to sign in, and what the backend accepts of it. */
import { ref } from 'vue'

/** The address, shared by the screens before the game: it is typed once, and is still there on the way back. */
export const typedEmail = ref('')

/** It belongs to the tab, and outlives a reload: a phone may drop the page while its player reads the mail. */
const keptAddress = (key: string) => ({
  read: (): string => sessionStorage.getItem(key) ?? '',
  save: (email: string): void => sessionStorage.setItem(key, email.toLowerCase()),
  forget: (): void => sessionStorage.removeItem(key),
})

/** Where the code for a sign-up went to, and that for a new password. */
export const signupEmail = keptAddress('signup_email')
export const resetEmail = keptAddress('reset_email')

export const isValidCode = (code: string): boolean => /^\d{6}$/.test(code)
export const isValidPassword = (password: string): boolean => /^[\x21-\x7e]{8,64}$/.test(password)
