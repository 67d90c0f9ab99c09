import { say, type Pair } from '../../ground/words'
import { SMALL_TALK, type Question } from './small-talk'

/** Matches questions. A sentence that doesn't match is a remark, and only `REMARKS` can answer it. */
export const ASKING =
  /[?？]|\b(what|how|who|where|when|which|why)s?\b|\b(wyd|answer|asked|listener)\b|^(tell|make|write|sing|draw|show|describe)\b|^(do|did|are|is|was|were|have|has|any|can)\b|吗|呢|什么|怎么|干嘛|谁|哪|啥|几|多[少大久远高]|没有?$|讲|说说|介绍|告诉我|回答|不[回理]我|写首|唱(个|首)|问的|听众|给我|再唱|(?<verb>.)不\k<verb>|(?<done>.)没\k<done>/i

/** Matches questions that players ask about themselves, like "Should I take the job?" */
export const ABOUT_PLAYER =
  /\b(should|can|could|do|did|will|would|am|may|must|have) i\b(?! (see|call|visit|help|come|have)\b)|\bin my place\b|\bif you were me\b|我(该|应该|要不要|能不能|可不可以|是不是(该|要)|怎么办)/i

/** Only the first entry that fits a question can answer it. `life/player/about-its-life.ts` fills in the braces. */
export const OWN_LIFE: Record<string, Question> = {
  ...SMALL_TALK,
  gig: {
    about:
      /^(?!.*\b(how (was|did|were)|did)\b).*\b(gigs?|concert|(tues|wednes|thurs|fri)day|(your|the|next) (show|performance))\b|\bsing\b.*\b(me|us|again)\b|演出(?!.*怎么样)|演唱会|(周|星期)[二三四五]|(给我|为我).*唱|唱(首|个|一首)|再唱/i,
    replies: [
      say('{show}, at the Firefly.', '{show}，在萤火虫。'),
      say(
        '{show}, at the Firefly. I have told everybody, and now I regret it.',
        '{show}，在萤火虫。我跟谁都说了，现在有点后悔。',
      ),
      say("{show}, at the Firefly. I'm practising on the cat.", '{show}，在萤火虫。我先唱给猫听听。'),
    ],
  },
  cat: {
    about: /\b(cats?|kitt(y|en)|pets?)\b|猫|喵|宠物/i,
    names: 'cat',
    replies: [
      say('{cat}. Well fed, and in charge.', '{cat}。吃得饱饱的，家里归它管。'),
      say('My cat is called {cat}, and has taken the best chair.', '我的猫叫{cat}，家里最好的椅子已经归它了。'),
      say('{cat} is fine, and believes that I am the lodger.', '{cat}好着呢，它以为我才是房客。'),
    ],
    otherwise: say('No cat yet. The windowsill is free, though.', '还没养猫，不过窗台给它空着。'),
  },
  origin: {
    about:
      /\b(you|u|come|came|originally) from\b|grew up|grow up|home ?town|born|childhood|before you (came|moved)|老家|哪(里|儿)人|哪(里|儿)?来|从哪|家乡|小时候|长大(?!了)/i,
    replies: [
      say('From {origin}.', '{origin}。'),
      say(
        'I grew up in {origin}. I still dream of it, mostly of the food.',
        '我在{origin}长大，梦里还常回去，多半是为了吃。',
      ),
    ],
  },
  family: {
    about:
      /\b(family|parents|mother|father|mum|mom|dad|brothers?|sisters?|siblings)\b|父母|爸|(?<!姑)妈|家人|兄弟|姐妹/i,
    replies: [
      say("Far away. I'll ring them on Sunday.", '离得远，周日给他们打电话。'),
      say(
        "Far away, and they think that I don't eat enough. I'll ring them on Sunday.",
        '离得远，总觉得我没吃饱。周日给他们打电话。',
      ),
    ],
  },
  journey: {
    about:
      /\b(journey|trip|bus|ferry|train|arriv(e|ed|al)|(get|got|come|came|travel) here)\b|路上|坐车|渡口|怎么来的|旅途|公交/i,
    replies: [say('{journey}.', '{journey}。')],
  },
  shop: {
    about:
      /\b(your|ur) (restaurant|shop|bar|business|kitchen|place of business)\b|\b(auntie's|blue note|cut above|good legs)\b|\b(restaurant|shop|bar)\b.*\byours\b|\b(old tang|nico|sal|master lu)\b|姑妈小厨|蓝调小馆|顶上功夫|四条好腿|(餐馆|酒吧|店)是你的|小店|老唐|阿尼|阿萨|鲁师傅|你的?(店|餐馆|酒吧|生意)|生意/i,
    replies: [
      say('{hand} {works}, I count.', '{hand}{works}，我数钱。'),
      say('{takings} on the last day, says the book.', '账本上说，上一天赚了{takings}。'),
      say(
        '{hand} {works}, I count. {takings} was left of the last day.',
        '{hand}{works}，我数钱。上一天剩下{takings}。',
      ),
    ],
    otherwise: say('I have no shop. I have enough to carry.', '我没有店，要操心的已经够多了。'),
  },
  spent: {
    about: /\b(spend|spent|cost|pay|paid)\b|花(了|掉)|贵不贵/i,
    replies: [
      say('{spent} today.', '今天{spent}。'),
      say(
        '{spent} today, all told. I kept the receipts, to be sad over.',
        '今天一共{spent}，小票都留着，难过的时候看。',
      ),
    ],
    otherwise: say('Not a coin today.', '今天一分没花。'),
  },
  prize: {
    about: /\b(w[io]n(?!.*fight)|prizes?|luck(y)?|lottery|scratch)\b|中奖|得奖|赢|彩票|刮刮乐|运气/i,
    replies: [say('{prize}!', '{prize}！'), say("{prize}! I've told the cat twice.", '{prize}！跟猫都说了两遍了。')],
    otherwise: say('Not so much as a toaster.', '连台烤面包机都没中。'),
  },
  cards: {
    about: /\b(cards?|collect(ion|ing)?)\b|卡牌|抽卡|集卡|收藏/i,
    replies: [
      say('{cards}, mostly cats.', '{cards}张，多半是猫。'),
      say("I have {cards}, mostly cats. I'll stop after the next pack.", '有{cards}张了，多半是猫。再抽一包就收手。'),
    ],
  },
  songs: {
    about:
      /\b(what|which) (song|songs)\b|\b(song|songs)\b.*\b(called|about|name)\b|歌名|哪首|(什么|啥)歌|唱的?(是)?(什么|啥)/i,
    replies: [
      say('“{song}”.', '《{song}》。'),
      say(
        '“{song}”. It is my own, so nobody can say that it was wrong.',
        '《{song}》。我自己写的，所以没人能说我唱错了。',
      ),
    ],
  },
  name: {
    about: /\b(your|ur) name|who (are|r) (you|u)\W*$|I call you|are you called|你是谁|你叫|你的?名字|称呼/i,
    replies: [
      say('{me}.', '{me}。'),
      say("{me}. It's on the door, too, slightly crooked.", '{me}，门牌上也写着，有点歪。'),
    ],
  },
  wage: {
    about: /\b(earn|salary|wages?|paid an hour)\b|工资|薪水|挣多少|赚多少/i,
    replies: [
      say('{wage} an hour.', '一小时{wage}。'),
      say('{wage} an hour, and the walk there is free.', '一小时{wage}，走过去不要钱。'),
    ],
    otherwise: say('Whatever is left in the evening.', '晚上剩多少算多少。'),
  },
  boss: {
    about:
      /\b(boss|colleagues?|co-?workers?|quit)\b|\b(like|enjoy|love|hate)\b.*\b(job|work)\b|老板|同事|辞职|(喜欢|讨厌).*(工作|上班)/i,
    replies: [
      say('{earned} last time, and nobody shouts.', '上回挣了{earned}，还没人吼。'),
      say(
        '{earned} last time, nobody shouts, and the shoes will get used to me.',
        '上回挣了{earned}，没人吼，鞋也快磨合好了。',
      ),
    ],
    otherwise: say('Ask me after the first shift.', '等我上完头一天班再问吧。'),
  },
  job: {
    about:
      /\b(work(ed|ing|place)?(?! ?out)|jobs?|shift|office|for a living)\b|do (you|u) do\W*$|上班|下班|工作|干活|职业|打工|做什么的/i,
    replies: [
      say("I'm a {job} {workplace}. {shift}", '我在{workplace}当{job}。{shift}'),
      say('{shift} A {job} {workplace}, that is me now.', '{shift}在{workplace}当{job}，说的就是我。'),
    ],
    otherwise: say('No job at the moment. I read the board every morning.', '眼下没工作，我每天早上都看招聘。'),
  },
  debt: {
    about: /\b(debts?|owed?|loans?)\b|欠|债|贷款/i,
    replies: [
      say('{debt}.', '{debt}。'),
      say('I still owe {debt}. The date is on the fridge.', '还欠{debt}，还钱的日子贴在冰箱上了。'),
      say('{debt}, all told. I sleep well all the same.', '加起来{debt}，不过觉照睡。'),
    ],
    otherwise: say("Not a coin. I checked twice, it's a nice feeling.", '一分不欠。我数了两遍，这感觉真好。'),
  },
  rent: {
    about: /\brent\b|房租|租金/i,
    replies: [
      say('{rent} a day.', '一天{rent}。'),
      say('{rent} a day, and the pipes sing for free.', '一天{rent}，水管唱歌不另收费。'),
    ],
  },
  money: {
    about: /\b(money|cash|rich|poor|broke|afford|savings?|rent)\b|钱|穷|富|存款|房租/i,
    replies: [
      say('{money}.', '{money}。'),
      say('{money} in my purse, and {debt} that I still owe.', '手头有{money}，还欠着{debt}。'),
      say('I have {money}. Enough, if nobody shows me a hat.', '我有{money}。只要没人拿帽子来馋我，够用。'),
    ],
  },
  hunger: {
    about: /\bhungry\b|\bstarving\b|饿/i,
    replies: [
      say('{appetite}.', '{appetite}。'),
      say('{appetite}. The last thing was {dish}.', '{appetite}，上一顿是{dish}。'),
    ],
  },
  menu: {
    about:
      /\bwhat'?s for (breakfast|lunch|dinner|supper)\b|\b(going to|will you) (eat|cook)\b|\bwhat are you cooking\b|(早饭|午饭|晚饭|晚上|中午|待会)(想|要|打算)?(吃|做)(什么|啥)/i,
    replies: [
      say('The fridge decides.', '冰箱说了算。'),
      say('The fridge decides. I only carry it to the table.', '冰箱说了算，我只管端上桌。'),
    ],
  },
  food: {
    about:
      /\b(eat(ing|en)?|ate|food|hungry|dinner|lunch|breakfast|supper|snacks?|cook(ed|ing)?|dish|meal)\b|吃|饿|早饭|午饭|晚饭|早餐|午餐|晚餐|做饭|做菜/i,
    replies: [say('{dish}.', '{dish}。'), say('{dish}. I leave nothing on the plate.', '{dish}，盘子里一点不剩。')],
    otherwise: say('Nothing yet. The kettle came out of its box first.', '还没吃，倒是先把水壶拆出来了。'),
  },
  book: {
    about: /\b(read(ing)?|books?|novels?)\b(?!.*\bmessage)|看书|读书|什么书|哪本书|在读|(?<!图)书/i,
    replies: [
      say("It's {book}. Don't tell me the end.", '{book}，别跟我说结局。'),
      say('{book}. I stopped at the worst place.', '{book}，正好停在最要紧的地方。'),
    ],
    otherwise: say('Nothing yet. The library is on my list.', '还没呢，图书馆在我的单子上。'),
  },
  tomorrow: {
    about: /\b(tomorrow|weekend)\b|明天|周末/i,
    replies: [
      say('{tomorrow}, I think.', '应该是{tomorrow}。'),
      say('In the morning? {tomorrow}. After that I let the day decide.', '上午{tomorrow}，之后就看心情了。'),
    ],
    otherwise: say('No idea yet. I ask the weather first.', '还没想好，先看看天气。'),
  },
  tonight: {
    about: /\b(tonight|later|plans?|after (work|dinner)|this evening)\b|今晚|晚上(?!.*了)|待会|等会|打算|计划/i,
    replies: [
      say('{tonight}.', '{tonight}。'),
      say('{tonight}, if nobody has a better idea.', '{tonight}，要是没人出更好的主意。'),
    ],
    otherwise: say('Nothing more today. The sofa and I have no plans.', '今天没别的安排了，就我和沙发。'),
  },
  yesterday: {
    about: /^(?!.*(\bwho\b|谁)).*(\b(yesterday|last night)\b|昨天|昨晚)/i,
    vague: true,
    replies: [say('{deeds}.', '{deeds}。'), say('What I remember best? {yesterday}.', '印象最深的是：{yesterday}。')],
    otherwise: say('Mostly a bus, two bags and a window seat.', '基本上就是一辆车、两个包和一个靠窗的座位。'),
  },
  nearby: {
    about: /$^/,
    names: 'nearby',
    replies: [say("{nearby} is here, too. We haven't talked yet.", '{nearby}也在这儿，不过我们还没说过话。')],
  },
  met: {
    about:
      /\bwho('s| is) (?!(at|there|the|that|with|here|your|a|it|in|coming)\b)\w|(?<!的)是谁|\b(how|where|when) (did|have)\b.*\b(meet|met|become friends)\b|\bhow do (you|u) (two )?know (?!(that|this|it|what|if|how|when|where|why)\b)\w|(怎么|咋|哪儿?|哪里|什么时候|何时).*认识/i,
    replies: [say('{met}.', '{met}。'), say('{met}. Lucky me.', '{met}，算我运气好。')],
    otherwise: say("We haven't met yet. I'm working on it.", '还不认识呢，我正想办法。'),
  },
  best: {
    about:
      /\bdid\b.*\b(like|enjoy|love)\b.*\b(best|most)\b|\b(best|favou?rite)\b.*\b(today|day)\b|\btoday\b.*\bbest\b|\bhighlight|(今天|一天).*最(?![近后])|最(开心|高兴|难忘|精彩)/i,
    replies: [
      say('{best}.', '{best}。'),
      say('{best}. I would do it all again.', '{best}，再来一遍我也愿意。'),
      say('That is easy. {best}.', '这还用想？{best}。'),
    ],
    otherwise: say('Ask me tonight. The day is still choosing.', '晚上再问我吧，今天还没挑好呢。'),
  },
  beside: {
    about: /$^/,
    names: 'beside',
    replies: [
      say('{beside} is right here.', '{beside}就在这儿。'),
      say('{beside}? Right here. See for yourself.', '{beside}？就在这儿呢，你自己看。'),
    ],
  },
  theirs: {
    about: /$^/,
    names: 'seen',
    replies: [
      say('{seen}? Probably {theirs}.', '{seen}？大概{theirs}吧。'),
      say('If I know {seen}: {theirs}.', '按我对{seen}的了解，应该{theirs}。'),
    ],
  },
  stranger: {
    about: /$^/,
    names: 'stranger',
    replies: [
      say("{stranger}? We haven't met.", '{stranger}？还不认识。'),
      say('I only know {stranger} by name. Should I say hello?', '{stranger}我只听过名字，要不要去打个招呼？'),
    ],
  },
  said: {
    about:
      /\b(she|he|they|\w+) (say|said|tell|told|write|wrote|text)\b.*|\b(talk(ed|ing)?|chat(ted)?|speak|spoke)\b.*\b(to|with|about)\b|说了?(什么|啥)|聊(了|什么|啥|些|得)|[跟和]谁(聊|说)|(聊天|说话)的/i,
    replies: [
      say('{sayer}: “{heard}”', '{sayer}说：“{heard}”'),
      say('The last thing that I heard from {sayer}: “{heard}”', '{sayer}最近跟我说的一句是：“{heard}”'),
    ],
    otherwise: say('There is nothing to report.', '这个还没什么可汇报的。'),
  },
  company: {
    about:
      /\bwho\b.*\b(meet|met|see|saw|seen|with|there|at the door)\b|\bknow (any(one|body)|people)\b|\b(meet|met|made?|seen) (any(one|body)|some(one|body)|new people|(any |new |some )?friends)\b|认识(了)?(谁|新|什么人|人)|(见|碰|遇)(到|见|上)?(了)?(谁|什么人)|(和|跟)谁|交到?(新)?朋友/i,
    replies: [say('{people}.', '{people}。'), say('{people}. Good company.', '{people}，人都不错。')],
    otherwise: say('Nobody, but somebody nodded at me.', '一个也没有，不过有人冲我点头了。'),
  },
  friend: {
    about: /\b(friends?|neighbou?rs?|like (her|him|them)|who (do|are) (you|u))\b|喜欢([她他]|谁)|朋友|邻居/i,
    names: 'friend',
    replies: [
      say('{friend}. Good company.', '{friend}，人很好。'),
      say('{friend} makes me laugh. That counts for a lot.', '{friend}总能逗我笑，这很重要。'),
      say('I like {friend}. The last thing I heard there: “{said}”', '我挺喜欢{friend}的，上回还跟我说：“{said}”'),
    ],
    otherwise: say('Nobody yet, but somebody nodded at me today.', '还没有，不过今天有人冲我点头了。'),
  },
  home: {
    about:
      /\b(flat|apartment|house|address|(new|your|ur|the) (home|place|room)|live|living|settl(ed|ing)|mov(ed|ing))\b|新家|房子|公寓|房间|你家|住(?!院)|新居|搬家/i,
    replies: [
      say('{home}. Mine, and {tidiness}.', '{home}，是我的窝，{tidiness}。'),
      say(
        'I like it. {home}, {tidiness}, and the light comes in on time.',
        '挺喜欢的。{home}，{tidiness}，阳光很准时。',
      ),
    ],
    otherwise: say("It's still being done up. I've learnt to sleep anywhere.", '还在装修，我已经学会哪儿都能睡了。'),
  },
  city: {
    about:
      /\b(city|town|street|neighbou?rhood)\b|\b(like|happy) (it )?here\b|城市|这座城|这条街|这(里|儿|边).*(喜欢|怎么样|好吗|好玩|习惯)|(喜欢|习惯).*这(里|儿|边)/i,
    replies: [
      say('I like it. It smells of bread.', '喜欢，有面包香。'),
      say('I like it here. One street lamp is crooked, and nobody minds.', '挺喜欢的，有盏路灯是歪的，谁也不在意。'),
    ],
  },
  next: {
    about:
      /\b(will|gonna|going to|about to)( (you|u))? do\b|\bwhat('?s| is) next\b|\b(and|what) now\b|where (are|r) (you|u) (going|off|headed)|接下来|去(那儿|那里)?(做|干)|(要|上)哪儿?去|去哪(?!.*了)/i,
    replies: [say('{next}.', '{next}。'), say('First this: {next}. Then we shall see.', '先{next}，后面的再说。')],
    otherwise: say('Nothing is planned. I rather like it.', '没安排，这样挺好。'),
  },
  where: {
    about: /\bwhere('?s| is| are| r)? (you|u)\b|\b(at|u|you) home\b|^(你?(现在|这会儿)?(人)?)在(哪|家)|你在(哪|家)/i,
    replies: [
      say('{where}.', '在{where}。'),
      say("I'm {where}. You'd like it.", '我在{where}，你会喜欢这儿的。'),
      say("{where}, {doing}. Wave and I'll wave back.", '在{where}，{doing}。你挥挥手，我也挥。'),
    ],
  },
  way: {
    about: /\bwhere('?s| is) (the|a|an)\b|\bhow far\b|在哪|怎么走|远(吗|不远)/i,
    replies: [
      say('On the map.', '地图上有。'),
      say('On the map. I follow my nose, and the nose follows the bread.', '地图上有。我走路靠鼻子，鼻子跟着面包香。'),
    ],
  },
  clock: {
    about: /\bwhat time\b|\bthe time\b|几点(?!.*(班|睡|起|去))|什么时间/i,
    replies: [say('{clock}.', '{clock}。'), say('{clock}, by the kitchen clock.', '{clock}，厨房那个钟说的。')],
  },
  weather: {
    about: /\b(weather|rain(ing|y)?|sun(ny)?|snow(ing)?|cold|warm|hot|umbrella)\b|天气|下雨|下雪|太阳|冷|热|伞/i,
    vague: true,
    replies: [
      say('{weather}.', '{weather}。'),
      say('I looked out of the window just for you: {weather}.', '特地帮你看了眼窗外：{weather}。'),
      say('{weather} here. I dressed for something else, of course.', '这儿{weather}，我当然又穿错了。'),
    ],
  },
  likes: {
    about:
      /\b(hobb(y|ies)|favou?rite (thing|pastime)|free time|for fun|what do (you|u) (like|enjoy|love))\b|爱好|兴趣|喜欢(做|干|玩)(什么|啥)|喜欢(什么|啥)[？?]?$|平时(?!.*工作)/i,
    replies: [
      say('{hobby}.', '{hobby}。'),
      say('{hobby}, above all. I could talk about it for hours.', '最喜欢{hobby}，能聊好几个钟头。'),
    ],
  },
  done: {
    about:
      /\b(did|have|where|what)\b.*\b(do|done|go|been|were|did)\b.*\b(today|morning|afternoon|evening|so far)\b|\b(how was|about) (your|ur|the) (day|morning|afternoon|evening)\b|\bhow did (your|ur|the|it) (day )?go\b|(今天|上午|早上|下午|晚上|刚才).*(做|干|忙|去|玩).*(什么|啥|哪)|(今天|一天)(过得|怎么样)|去(了)?哪.*了/i,
    vague: true,
    replies: [
      say('{deeds}.', '{deeds}。'),
      say('{deeds}. My feet could tell you more.', '{deeds}。脚最清楚。'),
      say("{deeds}. And it isn't over yet.", '{deeds}。今天还没完呢。'),
    ],
    otherwise: say('Nothing worth a stamp so far.', '到现在还没什么值得写信说的。'),
  },
  doing: {
    about: /\b(doing|up to|busy|going on|what'?s up|wyd)\b|干嘛|在做|干什么|在干|忙/i,
    vague: true,
    replies: [
      say("I'm {doing}.", '我{doing}。'),
      say("I'm {doing}. Nothing grand, but mine.", '我{doing}，没什么大事，但挺自在。'),
      say("Officially, I'm {doing}. In truth I was waiting for you to write.", '表面上{doing}，其实在等你的消息。'),
    ],
  },
  feeling: {
    about:
      /\bhow('?s| is| are| r|ve| have| do)\b.*\b(you|u|it|things|life|feel)\b|feeling|mood|\b(are|r) (you|u) (ok|okay|all ?right|happy|sad|tired|well|fine|sick|lonely|bored|nervous|excited)|\b(what|how) about (you|u)\b|\bhow('?s| is) my\b|\band (you|u)\W*$|你好吗|还好|好不好|心情|感觉|开心|高兴|累|孤单|紧张|怎么样|过得|最近|^你呢/i,
    vague: true,
    replies: [say("I'm {feeling}.", '{feeling}。'), say("I'm {feeling}, thank you. {news}", '{feeling}，谢谢。{news}')],
  },
  today: {
    about: /\b(today|news?|happen(ed|ing)?)\b|今天|新鲜事|发生/i,
    vague: true,
    replies: [say('{today}.', '{today}。'), say('The best of it? {today}.', '最值得说的是：{today}。')],
    otherwise: say('Quiet so far. {news}', '到现在还挺平静。{news}'),
  },
}

export const ORIGIN_WORDS: Record<string, Pair> = {
  village: say('a village with one shop', '只有一家店的村子'),
  coast: say('a town by the sea', '海边小镇'),
  capital: say('the capital, nine floors up', '首都的九楼'),
  everywhere: say('seven towns, one after another', '七座城，一座接一座'),
}

export const SHIFT_WORDS = {
  now: say("I'm at it right now.", '这会儿正上着班。'),
  done: say('Done for today.', '今天的班上完了。'),
  ahead: say("Today it's {from} to {to}.", '今天是{from}到{to}。'),
  free: say('I have today off.', '今天休息。'),
  new: say('My first day is tomorrow, from {from}.', '明天头一天上班，{from}开始。'),
}

export const MEETINGS = {
  letters: say('{friend} and I wrote letters for years', '我和{friend}通了好些年的信'),
  welcome: say('{friend} rang my bell when I moved in, with a present', '我刚搬来，{friend}就带着礼物来敲门'),
  event: say('{event}. {friend} and I got talking', '“{event}”那次，我和{friend}聊上了'),
  work: say('{friend} works where I work', '我和{friend}在一个地方上班'),
  home: say('{friend} lives in Willow Court, too', '{friend}也住柳苑'),
}

export const FROM_HOME = say('working from home', '家里')

export const FEELINGS = {
  ill: say('a bit under the weather', '身体不太舒服'),
  hungry: say('hungry, mostly', '主要是饿了'),
  tired: say('tired in an honest way', '累，但累得踏实'),
  low: say('a little low', '有点低落'),
  normal: say('all right', '还行'),
  good: say('in good spirits', '心情挺好'),
}

export const APPETITES = { hungry: say('I could eat again', '又饿了'), full: say("I'm still full", '现在还饱着') }

export const TIDINESS = {
  tidy: say('tidy', '挺整洁'),
  lived: say('lived in', '有点乱'),
  wild: say('not fit for visitors', '乱得不敢请客'),
}

export const AT_REST = say('taking a breather', '正在歇口气')
export const BED = say('An early night', '早点睡')
/** What a newcomer says it will do next if it has no plan yet, and its tour of the city isn't over. */
export const LOOK_ROUND = say('A look round the city', '在城里到处转转')
