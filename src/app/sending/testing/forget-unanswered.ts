/** For tests: nobody seeks the end of anything any more, as when the player has signed out. */
export function forgetUnanswered(): void {
  localStorage.clear()
  dispatchEvent(new Event('online')) // each pursuit looks at once, and finds that its player has gone
}
