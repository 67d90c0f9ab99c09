/** What a resident answers when its player asks about its life. */
import { say, type Pair } from '../words'

/**
 * One subject that a resident can talk about. A question reaches it through `about`, or through
 * `names` where that is set, and then gets one of the `replies`, or `otherwise`. Subjects overlap,
 * so their place in `OWN_LIFE` matters as much as the pattern. "Where do you work?" fits both
 * `job` and `where`, and gets the job because `job` stands higher. "How is the weather today?"
 * fits `weather` before it can get to `today`. A new subject with broad words belongs low in the
 * table, or it takes questions away from the narrower ones under it.
 */
interface Question {
  /**
   * English words are fenced with `\b`, so that "eat" is not found inside "weather". The Chinese
   * ones stand bare, because `\b` knows only Latin letters, digits and the underscore, and finds
   * no edge between two Chinese characters. None of these patterns has the `g` flag. With it, a
   * shared pattern would remember where its last test ended, and could miss the same question the
   * second time. The `/$^/` of `stranger` cannot fit a text with any character in it, so that
   * subject is left to `names`.
   */
  about: RegExp // in either language
  /**
   * Each value is also the brace that its replies fill: {cat}, {friend} or {stranger}. `stranger`
   * stands above `friend` in the table, and the order counts: the pattern of `friend` contains
   * "who", so a question that begins with "who" and goes on with an unknown name would fit
   * `friend` by its words alone.
   */
  names?: 'cat' | 'friend' | 'stranger' // asked about by name, too
  /**
   * Leaving out a reply with an unknown fact keeps a bare brace from being shown. For `money`, a
   * resident without debts loses the middle reply, which needs {debt}, and keeps the first and the
   * third, which need only {money}. Both halves of a pair use the same braces, so a reply can be
   * told in both languages or in neither. Keep a new reply in its place by length, and give it no
   * brace that the subject can't fill.
   */
  replies: Pair[] // the shortest first; one is used only where all that it speaks of is known
  /**
   * A subject without it relies on at least one of its replies being possible at any time, as with
   * `name`, `where` or `weather`. The replies of `you` have no braces at all, so they can't run
   * out. Most of these lines are free of braces as well. The one for `today` is the exception: it
   * speaks of {news}, which has to be there even when nothing has happened yet.
   */
  otherwise?: Pair // where nothing is
}

/** Anything else is a remark, and gets one back. */
export const ASKING =
  /[?？]|\b(what|how|who|where|when|which|why)s?\b|\b(wyd|tell me)\b|^(do|did|are|is|was|were|have|any)\b|吗|呢|什么|怎么|干嘛|谁|哪|啥|几|多少|没有?$|(?<verb>.)不\k<verb>/i

/** The first that a question fits gives the answer; `readings/own-life.ts` knows the words in braces. */
export const OWN_LIFE: Record<string, Question> = {
  you: {
    about: /\b(miss|like|love|remember|know|think (of|about)) me\b|(想|喜欢|爱|记得|认识)我/i,
    replies: [
      say('Yes.', '嗯。'),
      say('Yes. Why else would I look at this phone so often?', '当然，不然我老看手机干嘛？'),
      say("Of course. You're the one who writes.", '当然啦，你是那个会给我写信的人。'),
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
      /\b(you|u|come|came|originally) from\b|grew up|grow up|home ?town|born|childhood|family|parents|before you (came|moved)|老家|哪(里|儿)人|哪(里|儿)?来|从哪|家乡|小时候|长大|父母|家人/i,
    replies: [
      say('From {origin}.', '{origin}。'),
      say(
        'I grew up in {origin}. I still dream of it, mostly of the food.',
        '我在{origin}长大，梦里还常回去，多半是为了吃。',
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
  job: {
    about:
      /\b(work(ed|ing|place)?|jobs?|shift|boss|office|colleagues?|for a living)\b|do (you|u) do\W*$|上班|下班|工作|干活|老板|同事|职业|打工|做什么的/i,
    replies: [
      say("I'm a {job} {workplace}. {shift}", '我在{workplace}当{job}。{shift}'),
      say('{shift} A {job} {workplace}, that is me now.', '{shift}我在{workplace}当{job}，越来越顺手了。'),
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
  money: {
    about: /\b(money|cash|rich|poor|broke|afford|savings?|rent)\b|钱|穷|富|存款|房租/i,
    replies: [
      say('{money}.', '{money}。'),
      say('{money} in my purse, and {debt} that I still owe.', '手头有{money}，还欠着{debt}。'),
      say('I have {money}. Enough, if nobody shows me a hat.', '我有{money}。只要没人拿帽子来馋我，够用。'),
    ],
  },
  food: {
    about:
      /\b(eat(ing|en)?|ate|food|hungry|dinner|lunch|breakfast|supper|snack|cook(ed|ing)?|dish)\b|吃|饿|早饭|午饭|晚饭|早餐|午餐|晚餐|做饭|做菜/i,
    replies: [
      say('{dish}. And {appetite}.', '{dish}，{appetite}。'),
      say('The last thing was {dish}. I scraped the plate.', '刚吃的是{dish}，盘子刮得干干净净。'),
    ],
    otherwise: say(
      'Only biscuits so far. The kettle came out of its box first.',
      '到现在只吃了饼干，水壶倒是先拆出来了。',
    ),
  },
  book: {
    about: /\b(read(ing)?|books?|novels?)\b|看书|读书|什么书|哪本书|在读/i,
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
  },
  tonight: {
    about: /\b(tonight|this evening|later|plans?|after (work|dinner))\b|今晚|晚上|待会|等会|打算|计划/i,
    replies: [
      say('{tonight}.', '{tonight}。'),
      say('{tonight}, if nobody has a better idea.', '{tonight}，要是没人出更好的主意。'),
    ],
  },
  yesterday: {
    about: /\b(yesterday|last night)\b|昨天|昨晚/i,
    replies: [
      say('{yesterday}.', '{yesterday}。'),
      say('What I remember best? {yesterday}.', '印象最深的是：{yesterday}。'),
    ],
    otherwise: say('Mostly a bus, two bags and a window seat.', '基本上就是一辆车、两个包和一个靠窗的座位。'),
  },
  met: {
    about:
      /\b(how|where|when) (did|have)\b.*\b(meet|met|become friends)\b|\bhow do (you|u) (two )?know (?!(that|this|it|what|if|how|when|where|why)\b)\w|(怎么|咋|哪儿?|哪里|什么时候|何时).*认识/i,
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
  home: {
    about:
      /\b(flat|apartment|house|address|(new|your|ur|the) (home|place|room)|live|living|settl(ed|ing)|mov(ed|ing))\b|新家|房子|公寓|房间|你家|住|新居|搬家/i,
    replies: [
      say('{home}. Mine, and {tidiness}.', '{home}，是我的窝，{tidiness}。'),
      say(
        'I like it. {home}, {tidiness}, and the light comes in on time.',
        '挺喜欢的。{home}，{tidiness}，阳光很准时。',
      ),
    ],
    otherwise: say("It's still being done up. I've learnt to sleep anywhere.", '还在装修，我已经学会哪儿都能睡了。'),
  },
  next: {
    about:
      /\b(will|gonna|going to|about to)( (you|u))? do\b|\bwhat('?s| is) next\b|where (are|r) (you|u) (going|off|headed)|接下来|去(那儿|那里)?(做|干)|(要|上)哪儿?去|去哪/i,
    replies: [say('{next}.', '{next}。'), say('First this: {next}. Then we shall see.', '先{next}，后面的再说。')],
    otherwise: say('Nothing is planned. I rather like it.', '没安排，这样挺好。'),
  },
  where: {
    about: /\bwhere\b|\b(at|u|you) home\b|在哪|哪里|哪儿|在家/i,
    replies: [
      say('{where}.', '在{where}。'),
      say("I'm {where}. You'd like it.", '我在{where}，你会喜欢这儿的。'),
      say("{where}, {doing}. Wave and I'll wave back.", '在{where}，{doing}。你挥挥手，我也挥。'),
    ],
  },
  weather: {
    about: /\b(weather|rain(ing|y)?|sun(ny)?|snow(ing)?|cold|warm|hot|umbrella)\b|天气|下雨|下雪|太阳|冷|热|伞/i,
    replies: [
      say('{weather}.', '{weather}。'),
      say('I looked out of the window just for you: {weather}.', '特地帮你看了眼窗外：{weather}。'),
      say('{weather} here. I dressed for something else, of course.', '这儿{weather}，我当然又穿错了。'),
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
  friend: {
    about:
      /\b(friends?|neighbou?rs?|people|anyone|anybody|someone|who|crush|dating|(boy|girl)friend|like (her|him|them))\b|喜欢[她他]|朋友|邻居|谁|对象|恋爱|心上人/i,
    names: 'friend',
    replies: [
      say('{friend}. Good company.', '{friend}，人很好。'),
      say('{friend} makes me laugh. That counts for a lot.', '{friend}总能逗我笑，这很重要。'),
      say("I like {friend}. But don't say it out loud.", '我挺喜欢{friend}的，不过别说出去。'),
    ],
    otherwise: say('Nobody yet, but somebody nodded at me today.', '还没有，不过今天有人冲我点头了。'),
  },
  likes: {
    about:
      /\b(hobb(y|ies)|favou?rite|free time|for fun|you (like|enjoy|into)(?! (it|this|that)\b))\b|爱好|兴趣|喜欢(?![吗这那它])|平时/i,
    replies: [
      say('{hobby}.', '{hobby}。'),
      say('{hobby}, above all. I could talk about it for hours.', '最喜欢{hobby}，能聊好几个钟头。'),
    ],
  },
  doing: {
    about: /\b(doing|up to|busy|going on|what'?s up|wyd)\b|干嘛|在做|干什么|在干|忙/i,
    replies: [
      say("I'm {doing}.", '我{doing}。'),
      say("I'm {doing}. Nothing grand, but mine.", '我{doing}，没什么大事，但挺自在。'),
      say("Officially, I'm {doing}. In truth I was waiting for you to write.", '表面上{doing}，其实在等你的消息。'),
    ],
  },
  feeling: {
    about:
      /\bhow('?s| is| are| r|ve| have| do)\b.*\b(you|u|it|things|life|feel)\b|feeling|mood|\b(are|r) (you|u) (ok|okay|all ?right|happy|sad|tired|well|fine|sick)|你好吗|还好|好不好|心情|感觉|开心|高兴|累|怎么样|过得/i,
    replies: [say("I'm {feeling}.", '{feeling}。'), say("I'm {feeling}, thank you. {news}", '{feeling}，谢谢。{news}')],
  },
  today: {
    about: /\b(day|today|new|news|happened)\b|今天|新鲜事|发生/i,
    replies: [say('{today}.', '{today}。'), say('The best of it? {today}.', '最值得说的是：{today}。')],
    otherwise: say('Quiet so far. {news}', '到现在还挺平静。{news}'),
  },
}

/** How it puts any of these, by the voice that its player chose. Who is not here says it plainly. */
export const MANNERS: Record<string, Pair[]> = {
  playful: [
    say('{answer} End of bulletin.', '{answer}播报完毕。'),
    say('Breaking news! {answer}', '最新消息！{answer}'),
    say('{answer} You may quote me.', '{answer}欢迎引用。'),
    say('{answer} The film rights are still free.', '{answer}电影版权还没卖。'),
  ],
  dreamy: [
    say('{answer} It sounds better by lamplight.', '{answer}在灯下说起来更好听。'),
    say('I was just thinking of that, the way one thinks of clouds. {answer}', '我刚好在想这个，像想云那样。{answer}'),
    say('{answer} Somebody should make a small poem of it.', '{answer}该有人把它写成一首小诗。'),
    say('The street lamps know it already. {answer}', '路灯们早就知道了。{answer}'),
  ],
  soft: [
    say('{answer} It is kind of you to ask.', '{answer}谢谢你问我。'),
    say("Oh, it's nothing much. {answer}", '其实也没什么。{answer}'),
    say('{answer} And you? Only if you have a minute.', '{answer}你呢？有空再说就好。'),
    say('{answer} I hope that was not too long.', '{answer}希望没说太长。'),
  ],
  sharp: [
    say('{answer} Write it down this time.', '{answer}这次记得记下来。'),
    say('Look who remembers me. {answer}', '哟，想起我来了。{answer}'),
    say('{answer} Try to look surprised.', '{answer}你好歹装得惊讶一点。'),
    say('You ask like a landlord. {answer}', '你问起话来像房东。{answer}'),
  ],
  chatty: [
    say("So! {answer} And that's only the short version.", '是这样！{answer}这还只是精简版。'),
    say('{answer} Oh, and this: {news}', '{answer}对了对了：{news}'),
    say('Wait, from the beginning. {answer}', '等等，我从头说。{answer}'),
    say('{answer} Where was I? Anyway. How are you?', '{answer}我说到哪儿了？不管了，你好吗？'),
  ],
  formal: [
    say('Thank you for asking. {answer}', '多谢关心。{answer}'),
    say('{answer} Yours, {me}', '{answer}{me}敬上'),
    say('I am pleased to report: {answer}', '谨此奉告：{answer}'),
    say('{answer} I hope this finds you well.', '{answer}顺祝安好。'),
  ],
}
/**
 * The voice that keeps it short. It is no key of `MANNERS`, so its answers get no phrase around
 * them, and an entry there under this name would make them longer. Since the replies above start
 * with the shortest, a brief answer can be taken by position, without measuring: "Yes." for `you`,
 * or "{home}. Mine, and {tidiness}." for `home`.
 */
export const OF_FEW_WORDS = 'terse'

export const ORIGIN_WORDS: Record<string, Pair> = {
  village: say('a village with one shop', '只有一家店的村子'),
  coast: say('a town by the sea', '海边小镇'),
  capital: say('the capital, nine floors up', '首都的九楼'),
  everywhere: say('seven towns, one after another', '七座城，一座接一座'),
}

/**
 * Whole sentences, unlike the phrases for the other braces, because {shift} stands alone beside a
 * sentence in both replies about the job: "Done for today." needs its own capital and full stop.
 * Two of them have braces of their own, which must be filled as well: `ahead` takes {from} and
 * {to}, and `new` takes only {from}. With 9:00 and 17:00, `ahead` becomes "Today it's 9:00 to
 * 17:00."
 */
export const SHIFT_WORDS = {
  now: say("I'm at it right now.", '这会儿正上着班。'),
  done: say('Done for today.', '今天的班上完了。'),
  ahead: say("Today it's {from} to {to}.", '今天是{from}到{to}。'),
  free: say('I have today off.', '今天休息。'),
  new: say('My first day is tomorrow, from {from}.', '明天头一天上班，{from}开始。'),
}

/** Too common to tell what a question is about. */
export const SMALL_WORDS =
  /\b(with|some|from|what|like|best|most)|今天|昨[天晚]|发生|事情|开心|高兴|喜欢|[最哪件新鲜闻你我他她的了吗呢吧啊有没什么怎样好玩在去来和跟一个到是不过做都还]/gi

/** How it came to know somebody. */
export const MEETINGS = {
  letters: say('{friend} and I wrote letters for years', '我和{friend}通了好些年的信'),
  welcome: say('{friend} rang my bell when I moved in, with a present', '我刚搬来，{friend}就带着礼物来敲门'),
  event: say('{event}. {friend} and I got talking', '“{event}”那次，我和{friend}聊上了'),
  work: say('{friend} works where I work', '我和{friend}在一个地方上班'),
  home: say('{friend} lives in Willow Court, too', '{friend}也住柳苑'),
}

export const FROM_HOME = say('working from home', '家里')

/** From the worst state to the best. */
export const FEELINGS = {
  ill: say('a bit under the weather', '身体不太舒服'),
  hungry: say('hungry, mostly', '主要是饿了'),
  tired: say('tired in an honest way', '累，但累得踏实'),
  low: say('a little low', '有点低落'),
  normal: say('all right', '还行'),
  good: say('in good spirits', '心情挺好'),
}

export const APPETITES = { hungry: say('I could eat again', '又饿了'), full: say("I'm still full", '现在还饱着') }

/**
 * From the best state to the worst, the other way round from `FEELINGS`, so a position in one list
 * means nothing in the other. Choose by key. The words describe the flat and come after a comma or
 * "and": `lived` gives "Mine, and lived in." A phrase with a verb of its own would break both
 * replies about the home.
 */
export const TIDINESS = {
  tidy: say('tidy', '挺整洁'),
  lived: say('lived in', '有点乱'),
  wild: say('not fit for visitors', '乱得不敢请客'),
}

export const AT_REST = say('taking a breather', '正在歇口气')
/**
 * Has the shape of a pastime's `title`, with a capital and no full stop, because both replies
 * about tonight begin with their brace: "An early night, if nobody has a better idea."
 */
export const BED = say('An early night', '早点睡')
