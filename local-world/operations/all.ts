/** Everything the city answers. A new area is a file beside this one and a line here. */
import { accounts, openAccounts } from './accounts'
import { admission } from './admission'
import { blocks } from './blocks'
import { bulletins } from './bulletins'
import { cityViews } from './city-views'
import { configuration } from './config'
import { home } from './home'
import { ledgers } from './ledgers'
import { liveState, openStream } from './live-state'
import { logs } from './logs'
import type { Call, Operations } from './operation'
import { player } from './player'
import { push } from './push'
import { shop } from './shop'
import { surveys } from './survey'
import { worlds } from './worlds'

export const OPEN_OPERATIONS: Operations<Call> = { ...openAccounts, ...openStream }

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
  ...shop,
  ...ledgers,
  ...cityViews,
  ...surveys,
  ...push,
  ...admission,
}
