/** What the player types to sign in, and what the backend accepts of it. */
import { ref } from 'vue'

/** The address, shared by the screens before the game: it is typed once, and is still there on the way back. */
export const typedEmail = ref('')

/** The address that a sign-up code went to. It belongs to the tab, and outlives a reload. */
const SIGNUP_EMAIL = 'signup_email'

export const signupEmail = {
  read: (): string => sessionStorage.getItem(SIGNUP_EMAIL) ?? '',
  save: (email: string): void => sessionStorage.setItem(SIGNUP_EMAIL, email.toLowerCase()),
  forget: (): void => sessionStorage.removeItem(SIGNUP_EMAIL),
}

export const isValidCode = (code: string): boolean => /^\d{6}$/.test(code)
export const isValidPassword = (password: string): boolean => /^[\x21-\x7e]{8,64}$/.test(password)
