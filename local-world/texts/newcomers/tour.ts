/** A newcomer's tour of the city, usually guided by a neighbour. The lines must fit at any hour and in any weather. */
import {
  COURTYARD,
  HIGH_STREET,
  LANE,
  OFFICE_STREET,
  PARK,
  SHOPPING_STREET,
  STREET,
} from '../../catalogue/places/places'
import { say, type Pair } from '../../ground/words'
import type { ScriptName } from '../../life/scripts/all'
import type { EntryKind } from '../../life/telling/kinds-of-entries'
import type { PastimeName } from '../people/personas'

type Chat = [guide: Pair, newcomer: Pair]

export interface Stop {
  pastime: PastimeName
  minutes: number // a script may take longer
  script?: ScriptName // instead of the pastime's own script
  guide?: PastimeName // what the neighbour does meanwhile; by default the pastime's `with`, or else `tagAlong`
  why?: Pair
  chats?: Chat[] // the newcomer's personality decides which one is said
  news?: EntryKind[] // story entries written just before the stop
  meanwhile?: EntryKind // a story entry written half-way through the stop
  cutShort?: Pair // if given, the story shows the stop as interrupted, and ends it with this line
}

/** The first stops, at home. They fit at any hour of arrival. */
export const WELCOMED: Stop[] = [
  { pastime: 'unpack', minutes: 18 },
  {
    pastime: 'tea',
    minutes: 20,
    news: ['digest'],
    why: say('A neighbour means to look in. Where did I put the second cup?', '邻居说要过来坐坐，第二只杯子放哪儿了？'),
  },
  {
    pastime: 'phone',
    script: 'draw',
    minutes: 9,
    guide: 'dropIn',
    why: say('A card, for luck in the new flat.', '抽个卡，给新家讨个彩头。'),
    chats: [
      [
        say('Everybody here collects them. I have eleven pugs.', '这儿人人都集卡，我有十一张巴哥。'),
        say("I'll stop after one pack.", '我抽一包就收手。'),
      ],
      [
        say('Mine live in the biscuit tin.', '我的都住在饼干盒里。'),
        say('Then where do the biscuits live?', '那饼干住哪儿？'),
      ],
    ],
  },
]

/**
 * The stops in each district. The order of the districts differs between newcomers: those with a hobby in `likes` see
 * the district earlier. `guides` are the neighbours who know the district best, and are preferred as guides there.
 */
export const DISTRICTS: { likes: string[]; guides: string[]; stops: Stop[] }[] = [
  {
    likes: ['cooking'],
    guides: ['mei', 'hana'],
    stops: [
      {
        pastime: 'swim',
        minutes: 26,
        guide: 'lounge',
        news: ['announcement'],
        chats: [
          [say("It's lovely once you're in!", '下去就不冷了！'), say("Then why aren't you in?", '那你怎么不下来？')],
          [say("There is a trick to it. Don't think.", '有个诀窍：别想。'), say('I can do that!', '这我会！')],
        ],
      },
      {
        pastime: 'groceries',
        minutes: 8,
        news: ['gossip'],
        why: say('The fridge holds one light bulb.', '冰箱里只有一个灯泡。'),
        chats: [
          [
            say('Take any trolley. They all pull to the left.', '推车随便拿，反正都往左偏。'),
            say("That's where the biscuits are.", '正好，饼干就在左边。'),
          ],
          [
            say('The plums here are honest. Watch the peaches.', '这儿的李子实在，桃子要留神。'),
            say('What have they done?', '桃子怎么了？'),
          ],
        ],
      },
    ],
  },
  {
    likes: ['fitness', 'reading'],
    guides: ['kofi', 'lena'],
    stops: [
      {
        pastime: 'workout',
        minutes: 20,
        news: ['ledger'],
        chats: [
          [
            say('The first visit is free. You pay tomorrow, on the stairs.', '头一回免费，明天下楼梯的时候再还。'),
            say('I can hear my legs reading the small print.', '我的腿已经开始看细则了。'),
          ],
          [
            say('That machine is for the back. Or the front, if you sit wrong.', '这台练背。坐反了就练胸。'),
            say("I'll sit sideways, to be fair.", '那我侧着坐，谁也不亏待。'),
          ],
        ],
      },
      { pastime: 'spar', minutes: 8 },
      {
        pastime: 'library',
        minutes: 24,
        why: say('Somewhere to sit, please. Somewhere nobody wants anything.', '找个地方坐坐吧，谁也不来找我的那种。'),
        chats: [
          [
            say('I have had a book out since I was nine.', '我九岁借的一本书，到现在还没还。'),
            say('Is that why we came in backwards?', '所以咱们才是倒着走进来的？'),
          ],
          [
            say('The third shelf creaks. It has read everything.', '第三排书架会响，它什么都读过。'),
            say("Then I'll ask it first.", '那我先问问它。'),
          ],
        ],
      },
    ],
  },
  {
    likes: ['card_collecting'],
    guides: ['ines', 'rosa', 'jun'],
    stops: [
      {
        pastime: 'haircut',
        minutes: 7,
        news: ['glimpse'],
        chats: [
          [
            say('Say "just a little". It makes no difference.', '你就说“稍微修修”，反正说了也没用。'),
            say('Just a little, please.', '麻烦稍微修修。'),
          ],
          [
            say("Luca cuts what he sees. So don't look sad.", '卢卡看见什么剪什么，所以别愁眉苦脸。'),
            say('This is my joyful face.', '这就是我高兴的样子。'),
          ],
        ],
      },
      {
        pastime: 'dressmaking',
        minutes: 8,
        meanwhile: 'secondThought',
        chats: [
          [
            say('I made this myself. It was meant to be a curtain.', '我身上这件就是自己做的，本来想做窗帘。'),
            say('It hangs beautifully.', '垂感真好。'),
          ],
          [
            say('Measure twice, they say. I measured the cat.', '都说要量两遍，我量的是猫。'),
            say('And who wears it now?', '那现在谁穿？'),
          ],
        ],
      },
      {
        pastime: 'stall',
        minutes: 20,
        chats: [
          [say('Offer half. She enjoys it.', '你就照一半还价，她可爱听了。'), say('Does it work?', '管用吗？')],
          [
            say('If she offers you tea, the price has gone up.', '她要是请你喝茶，就是涨价了。'),
            say('And if she offers a biscuit?', '那请我吃饼干呢？'),
          ],
        ],
      },
      { pastime: 'makeover', minutes: 6, news: ['rentChange'] },
      {
        pastime: 'iceCream',
        script: 'tickets',
        minutes: 14,
        guide: 'iceCream',
        why: say('Ice cream is a meal, if you say it firmly.', '冰淇淋也算一顿饭，只要说得够坚定。'),
        chats: [
          [
            say('I won a toaster on a scratch ticket once. Nearly.', '我买刮刮乐刮中过一台烤面包机，差一点。'),
            say('Lend me your lucky coin, then.', '那把你的幸运硬币借我。'),
          ],
          [
            say('Scratch slowly. It makes the money last.', '慢慢刮，钱能用久一点。'),
            say("I'll do one corner a day.", '那我一天刮一个角。'),
          ],
        ],
      },
    ],
  },
  {
    likes: [],
    guides: ['ada', 'hana'],
    stops: [
      {
        pastime: 'parcel',
        minutes: 10,
        why: say('There is a parcel to drop off. It is nearly on the way.', '有个包裹要捎过去，差不多顺路。'),
        chats: [
          [
            say('Look busy, and nobody will ask who you are.', '装得忙一点，就没人问你是谁。'),
            say('They have just asked me to a meeting.', '他们刚叫我去开会了。'),
          ],
          [
            say('They have a plant here that was promoted twice.', '这儿有盆花，升过两次职。'),
            say('What does it do?', '它负责什么？'),
          ],
        ],
      },
    ],
  },
  {
    likes: ['plants', 'cats'],
    guides: ['greta', 'tomas'],
    stops: [
      {
        pastime: 'fieldWork',
        minutes: 26,
        chats: [
          [
            say('Green side up. That is all of farming.', '绿的那头朝上，种地就这么点事。'),
            say('Could you write that down for me?', '能帮我记下来吗？'),
          ],
          [
            say("If it has a face, it isn't a potato.", '有脸的就不是土豆。'),
            say("Then I've just greeted a potato.", '那我刚才跟土豆打了个招呼。'),
          ],
        ],
      },
      { pastime: 'pens', script: 'butcher', minutes: 10, news: ['resolve'] },
    ],
  },
  {
    likes: ['fishing', 'music', 'walking'],
    guides: ['otto', 'tomas'],
    stops: [
      {
        pastime: 'jog',
        script: 'jog',
        minutes: 13,
        news: ['wageSettlement'],
        cutShort: say('A stitch! {name} declares the lap complete.', '岔气了！{name}宣布这一圈到此为止。'),
        chats: [
          [
            say("You run. I'll stay here and believe in you.", '你跑吧，我在这儿精神上支持你。'),
            say('Back in a minute. Or send help.', '马上回来，没回来就叫人。'),
          ],
          [
            say('I used to run. Then I noticed the benches.', '我以前也跑，后来发现有长椅。'),
            say('Keep one warm for me.', '帮我捂热一张。'),
          ],
        ],
      },
      { pastime: 'hoops', script: 'hoops', minutes: 11 },
      {
        pastime: 'fish',
        minutes: 20,
        guide: 'deckChair',
        news: ['happening'],
        chats: [
          [
            say('Quiet, now. They can hear hope.', '小点声，鱼听得见你的期待。'),
            say("I'm not hoping. I'm just holding a stick.", '我没期待，我只是拿着根棍子。'),
          ],
          [
            say('Look as if you had eaten already.', '装作你已经吃饱了。'),
            say('I had two breakfasts. Will that do?', '我吃了两顿早饭，够不够？'),
          ],
        ],
      },
      {
        pastime: 'drink',
        minutes: 12,
        guide: 'drink',
        why: say(
          'There is music behind that door, and I have salt in my throat.',
          '那扇门后面有音乐，我嗓子里还有海风的咸味。',
        ),
        chats: [
          [
            say("To your new life! By the way, you're on next.", '敬你的新生活！对了，下一个该你上台。'),
            say('On what?', '上什么？'),
          ],
          [
            say('Smile at the drummer. He keeps the list.', '冲鼓手笑一笑，名单在他手里。'),
            say('Which list?', '什么名单？'),
          ],
        ],
      },
      {
        pastime: 'sing',
        minutes: 10,
        why: say('Nobody here knows me yet. It is now or never.', '趁这儿还没人认识我，唱！'),
      },
    ],
  },
]

const SETTLED: Stop[] = [
  { pastime: 'feast', minutes: 14, why: say('After all that, the meal is on me.', '跑了这么一大圈，这顿我请。') },
  {
    pastime: 'renovate',
    minutes: 9,
    guide: 'renovate',
    why: say('So this is where the hammering comes from.', '原来叮叮当当的声音是这儿来的。'),
    chats: [
      [
        say('Everybody who moves in knocks in one nail.', '每个新搬来的人，都要来钉一颗钉子。'),
        say('That would explain the wall.', '难怪这面墙成了这样。'),
      ],
      [
        say("Two more weeks, he says. Don't ask which.", '师傅说再两周。别问是哪两周。'),
        say("I'll bring him a calendar.", '我给他带本日历来。'),
      ],
    ],
  },
  {
    pastime: 'bake',
    minutes: 8,
    guide: 'puzzle', // the neighbour sits at the table, within sight of the newcomer at the stove
    why: say('A thank-you should be warm and have a crust.', '道谢的话，最好是热的，还带脆皮。'),
    chats: [
      [
        say('So, will you stay?', '怎么样，留下来吗？'),
        say('I have a cat and a haircut here. I must.', '猫在这儿，头发也剪在这儿了，不留不行。'),
      ],
      [
        say('What will you write home about us?', '写信回家，怎么说我们？'),
        say("That it smells of bread, and now it's my fault.", '说这儿有面包香，现在也有我一份。'),
      ],
    ],
  },
  { pastime: 'bath', minutes: 12 },
  { pastime: 'read', minutes: 20, meanwhile: 'idlePhone' },
  { pastime: 'nap', minutes: 14 },
]

export const tourThrough = (districts: typeof DISTRICTS): Stop[] => [
  ...WELCOMED,
  ...districts.flatMap(({ stops }) => stops),
  ...SETTLED,
]

export const TOUR = tourThrough(DISTRICTS)

/** The preferred guests for the first tea, by the newcomer's first hobby. Somebody else may come instead. */
export const GREETERS: Record<string, string[]> = {
  cooking: ['mei', 'hana'],
  reading: ['lena', 'jun'],
  music: ['otto', 'jun'],
  plants: ['greta', 'tomas'],
  walking: ['otto', 'lena'],
  cats: ['hana'],
  fishing: ['tomas', 'otto'],
  fitness: ['kofi', 'jun'],
  card_collecting: ['jun'],
}

/** How many districts a newcomer sees at most on its first day, by temperament; all, if it is not listed. */
export const DISTRICTS_ON_FIRST_DAY: Record<string, number> = {
  sunny: 4,
  calm: 2,
  restless: 6,
  tender: 3,
  fiery: 5,
  stubborn: 4,
  anxious: 1,
}

/**
 * In how many districts a newcomer with this `social` tag wants a guide. Newcomers with other tags want a guide in all
 * districts.
 */
export const COMPANY_WANTED: Record<string, number> = { quiet: 1, aloof: 0 }

/** From the stop with this index on, newcomers never have a guide. */
export const GUIDE_LEAVES = TOUR.findIndex(({ pastime }) => pastime === 'bath')

interface Sight {
  thought: Pair
  after?: PastimeName // shown only on the way from this stop
}

const sight = (en: string, zh: string, after?: PastimeName): Sight => ({ thought: say(en, zh), after })

/** What a newcomer thinks when it walks through a place: the first thought that fits and that it hasn't had yet. */
export const SIGHTS: Record<string, Sight[]> = {
  [STREET]: [
    sight('That lamp is crooked. I like it.', '那盏路灯是歪的，我喜欢。'),
    sight('A bus stop that I know. Already!', '这个车站我认得，这么快就有认得的了！'),
    sight('Willow Street. I nearly said "home".', '柳树街。差点脱口说成“到家了”。'),
  ],
  [COURTYARD]: [
    sight('Squelch. Squelch. Squelch.', '吧唧，吧唧，吧唧。', 'swim'),
    sight('One of these windows is mine.', '这些窗户里，有一扇是我的。'),
    sight('The gate squeaks in D. I checked.', '这扇门吱呀的是D调，我听过了。'),
  ],
  [HIGH_STREET]: [
    sight('A hospital next to the gym. Thoughtful.', '健身房旁边就是医院，真周到。'),
    sight('I seem to have more knees than before.', '我的膝盖好像比来的时候多了。', 'spar'),
  ],
  [SHOPPING_STREET]: [
    sight('My neck feels the wind. New!', '脖子后面凉飕飕的，新鲜！', 'haircut'),
    sight('I made a thing with sleeves!', '我做出了一件带袖子的东西！', 'dressmaking'),
    sight('So many shops. Be brave, little purse.', '这么多店，小钱包，你要挺住。'),
  ],
  [OFFICE_STREET]: [sight('Everybody here walks as if chased.', '这儿的人走路都像后面有人追。')],
  [LANE]: [
    sight('I will be finding straw for weeks.', '接下来几周，身上都会掉出稻草来。', 'pens'),
    sight('That smell must be fresh air.', '这个味道，大概就叫新鲜空气。'),
  ],
  [PARK]: [
    sight('I sang. In front of people.', '我唱了，当着那么多人。', 'sing'),
    sight('Is that a bar, among the trees?', '树林里那个，是酒吧吗？', 'fish'),
    sight('I can hear the sea from here.', '在这儿就能听见海。'),
  ],
}

/** What the neighbour and the newcomer say over the first tea; the neighbour begins. */
export const WELCOMES: Pair[][] = [
  [
    say("You must be {you}! I'm {me}. I heard the boxes.", '你就是{you}吧！我是{me}，听见搬箱子的动静了。'),
    say('Sorry. One of them is all saucepans.', '不好意思，有一箱全是锅。'),
    say('What have you seen of the city?', '城里你都去过哪儿了？'),
    say('The bus stop. It was very nice.', '公交站，挺不错的。'),
    say("That won't do. Pool, farm, sea. I'll show you.", '那哪行。泳池、农场、海边，我带你去。'),
    say('What, now?', '啊，现在？'),
    say('The city never shuts. Nobody has the key.', '这座城从不打烊，钥匙早就找不着了。'),
    say("Then I'll look for my other shoe.", '那我找找另一只鞋。'),
  ],
  [
    say("I'm {me}, from the same stairs. I've brought no advice.", '我是{me}，住一个楼道的。我可没带什么建议来。'),
    say("Good. I'm {you}. I have four boxes of it.", '那就好。我是{you}，建议我自己有四箱。'),
    say('Have you been out yet?', '出过门了吗？'),
    say('I looked out. It seemed rather full.', '往外看了一眼，好像挺满的。'),
    say('There is always room for one more. I know the quiet corners.', '多一个总装得下，安静的角落我都知道。'),
    say('How quiet?', '多安静？'),
    say('One of them has a duck. That is all it has.', '有一个只有一只鸭子，别的什么都没有。'),
    say("I'll get my coat.", '我去拿外套。'),
  ],
]

/** Replaces everything after the fourth line of a welcome if there is time for a tour, but no guide is wanted. */
export const ON_ITS_OWN: Pair[] = [
  say("That won't do. I could show you round.", '那哪行，要不我带你转转。'),
  say('Thank you. I would like to get lost by myself first.', '谢谢，我想先自己迷会儿路。'),
  say('Quite right. Left is nicer than right.', '也对。往左比往右好看。'),
  say("Then I'll save left for last.", '那我把左边留到最后。'),
]

/** Replaces everything after the fourth line of a welcome if it is too late for a tour today. */
export const UNTIL_TOMORROW: Pair[] = [
  say("That won't do. Pool, farm, sea. I'll show you tomorrow.", '那哪行。泳池、农场、海边，明天我带你去。'),
  say('Tomorrow is good. By then I may have both shoes.', '明天好，到时候说不定两只鞋都找着了。'),
  say('Sleep well. The pipes sing a little, that is normal.', '好好睡。水管会哼两声，正常的。'),
  say("Then I'll hum along.", '那我就跟着哼。'),
]
