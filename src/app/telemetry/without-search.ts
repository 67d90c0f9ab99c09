const SEARCH = /((?:[?&]|%3F|%26)search(?:=|%3D))[^&#]*/gi

/** Operators search by e-mail address. The page's address may also stand, escaped, in a sign-in's `redirect`. */
export const withoutSearch = (address: string): string => address.replace(SEARCH, '$1')

/** For facts among which any may be an address, such as the referrer. */
export const factsWithoutSearch = <Fact>(facts: Record<string, Fact>): Record<string, Fact | string> =>
  Object.fromEntries(
    Object.entries(facts).map(([name, fact]) => [name, typeof fact === 'string' ? withoutSearch(fact) : fact]),
  )
