/** Removes a sign-in link's e-mail address or invite from the address bar. Must run before the router is created. */
export function stripEntryHashParams(): void {
  if (location.pathname !== '/') return
  const params = new URLSearchParams(location.hash.slice(1))
  if (params.has('email') || params.has('invite'))
    history.replaceState(history.state, '', location.pathname + location.search)
}
