/**
 * A screen's error message. When the player changes the language, the message is translated again, unless the error
 * brought a ready text, such as one from the backend.
 */
import { computed, shallowRef, type Ref } from 'vue'
import { actionErrorText } from '@/app/http/error-text'
import { translate } from '@/app/messages/catalogue'
import { GuestSessionError } from '@/app/session/guest-session'

export interface ErrorMessage {
  readonly error: Readonly<Ref<string>> // empty while nothing is wrong
  showError(key: string): void
  /** `action` is the translation key for what the player tried to do, such as "creating your account". */
  showFailure(failure: unknown, action: string): void
  showBackendError(text: string): void
  clearError(): void
}

const isStorageFull = (failure: unknown): boolean =>
  failure instanceof DOMException && failure.name === 'QuotaExceededError'

function wordsFor(failure: unknown, action: string): string {
  if (failure instanceof GuestSessionError) return failure.message
  if (isStorageFull(failure)) return translate('pregame.login.error_storage_full')
  return actionErrorText(failure, translate(action))
}

export function useErrorMessage(): ErrorMessage {
  const explain = shallowRef((): string => '')
  const tell = (words: () => string): void => void (explain.value = words)
  return {
    error: computed(() => explain.value()),
    showError: (key) => tell(() => translate(key)),
    showFailure: (failure, action) => tell(() => wordsFor(failure, action)),
    showBackendError: (text) => tell(() => text),
    clearError: () => tell(() => ''),
  }
}
