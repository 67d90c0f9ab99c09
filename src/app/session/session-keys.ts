/** The session's keys in localStorage, which all tabs share. Imports nothing, so that any module may use it. */
export const ACCESS_TOKEN = 'access_token'
export const USER_ID = 'user_id'
export const IS_ADMIN = 'is_admin'
export const IS_GUEST = 'is_guest'
export const SURVEY_GATE = 'survey_gate_v1'
export const GUEST_CREATION_KEY = 'guest_creation_key'
export const SIGN_OUT_OWED = 'sign_out_owed' // user id of a sign-out still to be sent; '' if it is unknown
export const ACCOUNT_DELETION = 'account_deletion' // time of the request, in case its answer gets lost
export const LOGIN_REDIRECTS = 'auth_redirect_n' // in sessionStorage: redirect count since the last successful request

export const getAccessToken = (): string | null => localStorage.getItem(ACCESS_TOKEN)
export const storedUserId = (): string | null => localStorage.getItem(USER_ID)
export const isGuest = (): boolean => localStorage.getItem(IS_GUEST) === '1'
export const isAdmin = (): boolean => localStorage.getItem(IS_ADMIN) === '1'
