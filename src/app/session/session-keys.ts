/** Where the session lies in page storage, which all tabs share. Imports nothing, so that anything may read it. */
export const ACCESS_TOKEN = 'access_token'
export const USER_ID = 'user_id'
export const IS_ADMIN = 'is_admin'
export const IS_GUEST = 'is_guest'
export const SURVEY_GATE = 'survey_gate_v1'
export const GUEST_CREATION_KEY = 'guest_creation_key'
export const SIGN_OUT_OWED = 'sign_out_owed' // by whoever has left, or by nobody; the backend may not know it yet
export const ACCOUNT_DELETION = 'account_deletion' // when its player asked for it; the answer may be lost
export const LOGIN_REDIRECTS = 'auth_redirect_n' // in the tab's own storage: since its last good answer

export const getAccessToken = (): string | null => localStorage.getItem(ACCESS_TOKEN)
export const storedUserId = (): string | null => localStorage.getItem(USER_ID)
export const isGuest = (): boolean => localStorage.getItem(IS_GUEST) === '1'
export const isAdmin = (): boolean => localStorage.getItem(IS_ADMIN) === '1'
