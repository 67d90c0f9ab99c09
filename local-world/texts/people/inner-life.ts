/** What residents think of themselves and others, where they come from, and the bonds between locals. */
import type { EnumValue } from '@/app/labels/enum-labels'
import { say, type Pair } from '../../ground/words'

/** `since` is a day; 0 means long before the city's first day. */
export const BONDS: [one: string, other: string, type: EnumValue<'BondType'>, since: number][] = [
  ['mei', 'bo', 'close_friend', 0],
  ['jun', 'rosa', 'romance', 1],
  ['tomas', 'greta', 'close_friend', 0],
  ['felix', 'lena', 'romance', 1],
  ['ada', 'hana', 'close_friend', 1],
  ['ines', 'otto', 'close_friend', 0],
  ['kofi', 'mei', 'close_friend', 1],
]

/**
 * The keys are the same four as the options of `background` in `DIMENSIONS`. The type accepts any
 * string as a key, so the compiler won't report an origin that is added there and forgotten here:
 * looking it up would give undefined.
 */
export const ORIGINS: Record<string, Pair> = {
  village: say(
    'Grew up in a village, where everybody knew whose boots those were.',
    '在村里长大，那里谁的鞋放在门口，人人都认得。',
  ),
  coast: say('Grew up by the sea, and still sleeps best with a window open.', '在海边长大，到现在还是开着窗睡得最香。'),
  capital: say('Grew up in the capital, nine floors above a tram stop.', '在首都长大，家在九楼，楼下就是电车站。'),
  everywhere: say(
    'Grew up in seven towns, and can pack in eleven minutes.',
    '在七座城里长大，十一分钟就能收拾好行李。',
  ),
}

/**
 * The entries run in order of time, childhood first and the arrival second. The second needs
 * values for {city} and {day}, and both languages use the same two names, so a renamed placeholder
 * has to change in both.
 */
export const LIFE_SO_FAR = [
  say(
    'Learned to cook in an aunt’s kitchen, standing on a crate. The keys to her shop came by letter.',
    '小时候踩着木箱，在姑妈的厨房里学会了做菜。后来一封信寄来，里面是她那家店的钥匙。',
  ),
  say('Came to {city} on day {day}, with two bags and a cat.', '第{day}天来到{city}，带着两个包和一只猫。'),
]

/**
 * One flat table serves two dimensions: the first seven keys are the options of `temperament`, the
 * last five those of `social`. This works because no key occurs in both; an option of the same
 * name in each would have to share one sentence. The options of `conduct` and `voice` have no
 * entry, so a lookup with, say, `careful` finds nothing.
 */
export const SELF_IMAGES: Record<string, Pair> = {
  sunny: say(
    'I expect the best, and am right more often than people think.',
    '我总往好处想，而且猜对的时候比别人以为的多。',
  ),
  calm: say('I am not slow. I like to arrive together with my thoughts.', '我不是慢，我只是喜欢等想法跟上来再走。'),
  restless: say('I think best on the way to somewhere else.', '我在去别处的路上，脑子最清楚。'),
  tender: say('I notice small things, and then I carry them around all day.', '我总留意到小事，然后揣着它们过一整天。'),
  fiery: say('I boil quickly. I also apologise quickly, with cake.', '我火气来得快，道歉也快，还带蛋糕。'),
  stubborn: say('I finish what I begin, even when it was a mistake.', '开了头的事我一定做完，哪怕一开始就错了。'),
  anxious: say('I check the stove twice. So far that has always worked.', '灶台我总要看两遍，到目前为止都很管用。'),
  open: say('A stranger is somebody I have not talked to since this morning.', '陌生人嘛，就是今天还没来得及聊的人。'),
  quiet: say('I say little, and people tell me everything.', '我话不多，可大家什么都跟我说。'),
  caring: say('I can’t rest until everybody has eaten.', '大家都吃上饭了，我才坐得住。'),
  teasing: say('If I tease you, I like you. I tease the cat a lot.', '我逗谁就是喜欢谁。我老逗那只猫。'),
  aloof: say('I like people best with a table between us.', '和人相处，中间隔张桌子最舒服。'),
}

/**
 * The keys match the nine options of `hobbies`, including the underscore in `card_collecting`. As
 * a resident can have one to three hobbies, up to three of these goals can fit the same person.
 */
export const GOALS: Record<string, Pair> = {
  cooking: say('Invent a dish that people cross the city for.', '研究出一道菜，让人愿意穿过全城来吃。'),
  reading: say('Read the library’s whole top shelf, left to right.', '把图书馆最上面那层书，从左到右读完。'),
  music: say('Hear a stranger hum one of my songs.', '听见一个陌生人哼我写的歌。'),
  plants: say('Grow a tomato that tastes like the ones I remember.', '种出一个番茄，跟记忆里的一个味儿。'),
  walking: say('Walk every street of the city at least once.', '把城里每条街都走上一遍。'),
  cats: say('Be known to every cat in the park.', '让公园里每只猫都认识我。'),
  fishing: say('Land a tuna, with a witness.', '钓上一条金枪鱼，而且得有人看见。'),
  fitness: say('Last three rounds in the tournament.', '在武道大会上撑过三轮。'),
  card_collecting: say('Complete one set of cards. Just one.', '集齐一套卡，一套就行。'),
}

/**
 * Kept apart from `GOALS` because it belongs to no hobby: no hobby key can lead to it. It is
 * worded like those goals, beginning with the verb, so that it can stand in the same place.
 */
export const OWN_DOOR = say('Have a front door that is mine, and paint it.', '有一扇属于自己的家门，亲手给它上漆。')

export const WORRIES = {
  loan: [
    say('The loan falls due on day {day}.', '网贷第{day}天到期。'),
    say('Put something aside from each day’s pay.', '每天挣的钱都留出一点。'),
  ],
  owing: [
    say('I still owe {name} money.', '还欠着{name}的钱。'),
    say('Pay it back by day {day}, with a thank-you.', '第{day}天之前还上，再好好道个谢。'),
  ],
  hunger: [
    say('My stomach is making speeches.', '肚子已经在抗议了。'),
    say('Eat, before anything else.', '先吃饭，别的再说。'),
  ],
  cat: [
    say('Does {name} like it here?', '{name}喜欢这儿吗？'),
    say('Keep the bowl full and the windowsill free.', '食盆装满，窗台留给它。'),
  ],
} satisfies Record<string, [item: Pair, action: Pair]>

/** What a resident feels towards another, by how well the two know each other. */
export const REGARDS = {
  acquainted: {
    feeling: say('curious', '好奇'),
    stances: [
      say(
        'Said hello before I had found my key. That counts for a lot.',
        '我钥匙还没找着，人家先打了招呼。这份情我记着。',
      ),
      say('We have only exchanged a few words, all of them good.', '才说过几句话，不过句句都舒服。'),
      say('I would like to know what they do on Sundays.', '有点想知道，这个人星期天都干些什么。'),
    ],
  },
  friend: {
    feeling: say('at ease', '自在'),
    stances: [
      say('We can sit on a bench and say nothing. That is rare.', '能一起坐在长椅上不说话，这很难得。'),
      say('The first door I would knock on.', '有事我会第一个敲这扇门。'),
    ],
  },
}

/**
 * Templates grouped by what the diary entry is about; `hardship` and `ofYou` are single texts, the
 * other groups lists. {moment} opens its sentence and is followed by a full stop, so its value
 * should start like a sentence and bring no full stop of its own. In `work`, `${amount}` stands in
 * ordinary quotes, so JavaScript leaves it alone: the dollar sign is the currency, and 80 gives
 * "Earned $80 today", while the Chinese text puts 元 after the number. Backticks would turn it into
 * an expression. The work lines without {amount} also suit a day whose pay is unknown.
 */
export const DIARY = {
  first: [
    say(
      'The key turned on the second try. I stood in the empty room and liked its echo.',
      '钥匙拧到第二下才开。我站在空屋子里，挺喜欢那点回声。',
    ),
    say(
      'The cat went through the whole flat and chose the box that the cat came in.',
      '猫把整间屋子巡了一遍，最后选中了装它来的那个箱子。',
    ),
  ],
  moments: [
    say('{moment}. I want to remember that.', '{moment}。这件事我想记住。'),
    say('{moment}. I told the cat, who had heard worse.', '{moment}。讲给猫听了，它见怪不怪。'),
    say('{moment}. That goes into the next letter home.', '{moment}。下次写信回家，要写上这件事。'),
    say('{moment}. The city feels a little smaller tonight.', '{moment}。今晚觉得这座城小了一点。'),
  ],
  hardship: say('{moment}. Tomorrow I will do better.', '{moment}。明天会好一点的。'),
  work: [
    say('Earned ${amount} today, and my feet know it.', '今天挣了{amount}元，两只脚最清楚。'),
    say('The work went by itself today. I only had to keep up.', '今天的活儿自己往前走，我只管跟上。'),
    say(
      '${amount} for the day’s work. I counted it twice, for the pleasure.',
      '忙一天，挣了{amount}元。我数了两遍，图个高兴。',
    ),
    say('Made one mistake at work, and it was a new one.', '干活时出了个错，好在是个新错。'),
    say('My hands are beginning to know the job before I do.', '这份活儿，手已经比脑子先会了。'),
  ],
  days: [
    say('Of all today, this stays with me: “{title}”.', '今天最忘不了的是“{title}”。'),
    say('If I could have one hour of today again: “{title}”.', '今天要是能重来一个钟头，我选“{title}”。'),
    say('Nothing went as planned, except “{title}”.', '今天什么都没照计划来，除了“{title}”。'),
  ],
  ofYou: say('You wrote to me: “{words}” I read it again before bed.', '你给我写了：“{words}”睡前我又看了一遍。'),
}

/**
 * {words} takes the quoted message, as in `DIARY.ofYou`. The quotation marks belong to the
 * template, so the value should come without its own. Nothing follows the closing mark, so the
 * message's own punctuation ends the sentence.
 */
export const REQUEST = say('You said: “{words}”', '你说过：“{words}”')

/** Matches questions, Chinese ones even without a question mark: 去哪儿了, 吃了没, 要不要去海边; but not 去哪儿都带把伞. */
export const A_QUESTION =
  /[?？]|([吗呢没]|没有)\P{L}*$|(?<verb>\p{L})不\k<verb>|(?<!(不要|不管|别(?!人)).*)(什么|啥|谁|哪|怎么|咋|几[点岁]|多[少大久远高长])(?!.*[都就也])/u

/** Matches polite requests: "Could you water the plants?", but not "Can you swim?" */
export const ASKED_NICELY =
  /\bplease\b|\b(could|would) (you|u) (?!like\b|rather\b|say\b)|\b(can|will) (you|u)\b.*\bfor me\b|请(?![问客教])|帮我|替我|答应我|能不能(别|去|多|少)/i

/** Matches plain requests: "Eat something warm.", "You should sleep more." Only for sentences that are no questions. */
export const ASKED_PLAINLY =
  /\b(you|u) (should|must|have to|need to) (?!be\b|have\b)|\bi(('d| would) like| want| need) (you|u) to\b|^\W*((and|but|so|then) )?(remember|promise|don'?t (?!know|think|worry|mind)|let'?s|go|eat|drink|sleep|rest|take|try|call|write|visit|buy|bring|wear|read|learn|practi[sc]e|find|make|save|spend|stay|stop|keep|be|help|mind|look after|tell (?!me\b)|ask|talk|give|clean|cook|wash|work|play|meet|feed|water)\b|记得|记住|别忘|不要|千万|你(应该|该|得|必须|最好)|好好(吃|睡|休息|照顾)|^(去|别|多|少|早点|快去|试试|照顾好|对.{1,6}好一?点)/i
