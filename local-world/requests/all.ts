/** All operations of the city's API. To add operations, write them in a file in a subfolder, and list them below. */
import { accounts, openAccounts } from './account/accounts'
import { push } from './account/push'
import { surveys } from './account/survey'
import { admission } from './console/admission'
import { community, openCommunity } from './console/community'
import { economyReports } from './console/economy-reports'
import { ordersAndGrants } from './console/orders-and-grants'
import { overviews } from './console/overview'
import { reportedContent } from './console/reported-content'
import { investigation } from './console/roles'
import { users } from './console/users'
import type { Call, Operations } from './operation'
import { market } from './phone/market'
import { messages, openMessageMedia } from './phone/messages'
import { moments } from './phone/moments'
import { newspaper } from './phone/newspaper'
import { phoneApps } from './phone/phone-apps'
import { music } from './phone/singer'
import { blocks } from './player/blocks'
import { declutter } from './player/declutter'
import { reaching } from './player/gestures-notes-calls'
import { player } from './player/messages-to-resident'
import { outfitSuggestions } from './player/outfit-suggestions'
import { ownBusinesses } from './player/own-businesses'
import { profiles } from './player/profiles'
import { reporting } from './player/reporting'
import { shop } from './shop/energy'
import { orders } from './shop/orders'
import { practiceCheckout } from './shop/practice-checkout'
import { wallet } from './shop/wallet'
import { bulletins } from './world/bulletins'
import { configuration } from './world/config'
import { entering } from './world/entering'
import { home } from './world/furniture'
import { newResidents } from './world/new-resident'
import { cityViews } from './world/recap-and-maps'
import { logs } from './world/stories'
import { liveState, openStream } from './world/stream-and-snapshots'
import { ledgers } from './world/transactions'
import { worlds } from './world/worlds'

/**
 * Operations that answer without a session. Their handlers are typed with the plain `Call`, so
 * they can't count on an `account` and must work for a caller nobody knows. Both tables are flat
 * objects made by spreading: if two entries had the same key, such as 'POST /auth/login', the
 * later one would silently replace the earlier one.
 */
export const OPEN_OPERATIONS: Operations<Call> = {
  ...openAccounts,
  ...openStream,
  ...openCommunity,
  ...openMessageMedia,
  ...practiceCheckout,
}

/**
 * Operations that need a session; a request without a token gets 401. Their handlers can use
 * `account`, so an entry can't move to the table above unless it does without. The tests go
 * through the keys of both tables, so an operation listed here is tried with bad input, without a
 * token and as a stranger, with no further work. It also has to be asked for by the client, or the
 * comparison with the client's source fails.
 */
export const SIGNED_OPERATIONS: Operations = {
  ...accounts,
  ...worlds,
  ...newResidents,
  ...entering,
  ...configuration,
  ...liveState,
  ...blocks,
  ...home,
  ...bulletins,
  ...logs,
  ...player,
  ...outfitSuggestions,
  ...reaching,
  ...messages,
  ...shop,
  ...orders,
  ...wallet,
  ...ledgers,
  ...profiles,
  ...ownBusinesses,
  ...declutter,
  ...phoneApps,
  ...music,
  ...moments,
  ...newspaper,
  ...reporting,
  ...cityViews,
  ...market,
  ...surveys,
  ...push,
  ...admission,
  ...overviews,
  ...users,
  ...reportedContent,
  ...ordersAndGrants,
  ...investigation,
  ...community,
  ...economyReports,
}
