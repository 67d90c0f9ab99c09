/** Everything the city answers. A new area is a file beside this one and a line here. */
import { accounts, openAccounts } from './accounts'
import { admission } from './admission'
import { belongings } from './belongings'
import { blocks } from './blocks'
import { bulletins } from './bulletins'
import { cityViews } from './city-views'
import { community, openCommunity } from './community'
import { configuration } from './config'
import { desk } from './desk'
import { economyReports } from './economy-reports'
import { home } from './home'
import { investigation } from './investigation'
import { ledgers } from './ledgers'
import { liveState, openStream } from './live-state'
import { logs } from './logs'
import { market } from './market'
import { messages, openMessageMedia } from './messages'
import { moments } from './moments'
import { music } from './music'
import { newspaper } from './newspaper'
import type { Call, Operations } from './operation'
import { orders } from './orders'
import { phoneApps } from './phone-apps'
import { player } from './player'
import { practiceCheckout } from './practice-checkout'
import { profiles } from './profiles'
import { push } from './push'
import { reaching } from './reaching'
import { reporting } from './reporting'
import { shop } from './shop'
import { surveys } from './survey'
import { wallet } from './wallet'
import { worlds } from './worlds'

/**
 * Handlers in this table are typed for a plain `Call`, while those in the table below get the
 * default context of `Operations`, from which they take helpers such as `watched` and `played`.
 * The areas for accounts, the live state, the community and messages export a part for each table,
 * so a new operation there has to go into the right one.
 */
export const OPEN_OPERATIONS: Operations<Call> = {
  ...openAccounts,
  ...openStream,
  ...openCommunity,
  ...openMessageMedia,
  ...practiceCheckout,
}

/**
 * Keys consist of method and path, such as 'GET /game/recap'. If two areas use the same key, the
 * later spread replaces the earlier handler without an error, so keys must differ between areas.
 */
export const SIGNED_OPERATIONS: Operations = {
  ...accounts,
  ...worlds,
  ...configuration,
  ...liveState,
  ...blocks,
  ...home,
  ...bulletins,
  ...logs,
  ...player,
  ...reaching,
  ...messages,
  ...shop,
  ...orders,
  ...wallet,
  ...ledgers,
  ...profiles,
  ...belongings,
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
  ...desk,
  ...investigation,
  ...community,
  ...economyReports,
}
