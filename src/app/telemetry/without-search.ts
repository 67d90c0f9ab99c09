const SEARCH = /((?:[?&]|%3F|%26)search(?:=|%3D))[^&#]*/gi

/**
 * Removes search terms from a URL, so that telemetry gets no e-mail addresses for which operators have searched. Also
 * finds escaped terms, as in the `redirect` of the sign-in page.
 */
export const withoutSearch = (address: string): string => address.replace(SEARCH, '$1')

/** Removes search terms from all texts of a record: any of them may be a URL, such as the referrer. */
export const factsWithoutSearch = <Fact>(facts: Record<string, Fact>): Record<string, Fact | string> =>
  Object.fromEntries(
    Object.entries(facts).map(([name, fact]) => [name, typeof fact === 'string' ? withoutSearch(fact) : fact]),
  )
