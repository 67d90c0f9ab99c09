/*
 * Describes two long stays, one in a hospital ward and one in prison, as pastimes made purely of
 * data. Neither names a script, so the resident takes the given stance at the place and stays
 * there for 120 to 180 minutes.
 */
import { HOSPITAL, PRISON } from '../../catalogue/places/places'
import { say } from '../../ground/words'
import type { Pastime } from './pastime'

/**
 * `satisfies` checks both entries against `Pastime` but keeps the exact keys, so a misspelt
 * `STAYS.inWard` fails to compile. Neither entry sets `with`, so no neighbour is invited along.
 */
export const STAYS = {
  inWard: {
    title: say('In hospital', '住院'),
    now: say('lying in the ward', '病房休养'),
    type: 'EmergencyHospitalizationActivity',
    strain: 'sleep',
    at: HOSPITAL,
    can: 'sleep',
    body: 'sleep',
    minutes: [120, 180],
    why: [say('I feel fine. It is the ceiling that keeps moving.', '我没事，是天花板一直在晃。')],
    start: [say('A nurse tucks {name} in like a letter.', '护士给{name}掖好被子，像装信封一样。')],
    along: [say('Somebody has left grapes. Somebody else has eaten them.', '有人送来了葡萄，又有人把它吃了。')],
    end: [say('Dr Amin looks in, nods, and writes something down.', '安医生探头看了看，点点头，记了一笔。')],
    quiet: true,
  },
  inPrison: {
    title: say('Serving time', '服刑'),
    now: say('serving time', '服刑'),
    type: 'ActionDurationActivity',
    strain: 'rest',
    at: PRISON,
    can: 'rest',
    by: /^(chess_table|bench)_/,
    body: 'sit',
    minutes: [120, 180],
    why: [say('It looked exactly like my bicycle.', '那辆车跟我的真的一模一样。')],
    start: [say('{name} sits down and counts the bars. Still as many.', '{name}坐下来数铁栏杆，一根也没少。')],
    along: [say('The warder goes by, jingling.', '狱警叮叮当当地走了过去。')],
    end: [say('Roll call. {name} is still here.', '点名了，{name}还在。')],
    quiet: true,
  },
} satisfies Record<string, Pastime>
