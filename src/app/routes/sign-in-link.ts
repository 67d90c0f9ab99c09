/** Removes the e-mail address or invite that a sign-in link has behind the "#", before the router reads the address. */
export function stripEntryHashParams(): void {
  if (location.pathname !== '/') return
  const params = new URLSearchParams(location.hash.slice(1))
  if (params.has('email') || params.has('invite'))
    history.replaceState(history.state, '', location.pathname + location.search)
}
