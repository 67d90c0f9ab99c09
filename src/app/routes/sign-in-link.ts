/** Removes the e-mail address or the invite from a sign-in link, before the router reads the link. */
export function stripEntryHashParams(): void {
  if (location.pathname !== '/') return
  const params = new URLSearchParams(location.hash.slice(1))
  if (params.has('email') || params.has('invite'))
    history.replaceState(history.state, '', location.pathname + location.search)
}
