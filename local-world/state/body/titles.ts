/*
 * Gives a resident a title at most once: if the title already has a day stored, nothing happens,
 * otherwise the day is saved, an achievement goes into the story, and `tellCore` and `tellLook`
 * run on the changed resident.
 */
import { RoleTitleId } from '@/app/labels/data/residents'
import { dayOf } from '../../ground/game-time'
import type { Stage } from '../../ground/stage'
import { fill, labelOf, say } from '../../ground/words'
import type { Resident } from '../../memory'
import type { Title } from '../records'
import { tellCore, tellLook } from '../shown/tell'
import { remember } from '../story/story'

export function awardTitle(stage: Stage, me: Resident, title: Title) {
  if (me.titles[title]) return
  me.titles[title] = dayOf(stage.world.time)
  const text = fill(say('Earned the title {title}', '获得称号“{title}”'), { title: labelOf(RoleTitleId[title]) })
  remember(stage, me, { group: 'achievement', text })
  tellCore(stage, me)
  tellLook(stage, me)
}
