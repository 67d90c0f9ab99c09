/** Sign-in links carry an e-mail or an invite behind the "#": both leave the address before the router reads it. */
export function stripEntryHashParams(): void {
  if (location.pathname !== '/') return
  const params = new URLSearchParams(location.hash.slice(1))
  if (params.has('email') || params.has('invite'))
    history.replaceState(history.state, '', location.pathname + location.search)
}
