/** Questions that players ask any resident, with answers that fit on any day. */
import { say, type Pair } from '../../ground/words'

export interface Question {
  about: RegExp // matches the player's question, in English or in Chinese
  // A question also matches if it contains the name of:
  names?:
    | 'cat'
    | 'friend'
    | 'stranger' // somebody whom the resident hasn't met
    | 'nearby' // a stranger in the same place
    | 'beside' // a friend in the same place, if the player asks where the friend is or what it is doing
    | 'seen' // the same, for a friend in another place
  vague?: true // used only if about-the-past.ts has no answer
  // The shortest first. A reply that contains {cat} is used only if the resident has a cat, and so on for other braces.
  replies: Pair[]
  otherwise?: Pair // if none of the replies can be used; needed unless one always can
}

export const SMALL_TALK: Record<string, Question> = {
  complaint: {
    about:
      /\b(didn'?t|don'?t|not|never|won'?t) ((you|u|really|even) )*(answer|reply|listen)|\bnot what i (asked|meant|said)|\bignor(e|ing) me\b|\bgood listener\b|答非所问|没(有)?(回答|回我|听)|不(回|理|听)我|问的不是|无视我|好听众/i,
    replies: [
      say('Sorry. Ask me again?', '对不起，再问我一遍？'),
      say(
        "You're right, I was somewhere else. Ask me again, and I'll sit up straight.",
        '你说得对，我走神了。再问一遍，这回我坐直了听。',
      ),
    ],
  },
  mad: {
    about: /\b(mad|angry|upset|annoyed) (at|with) me\b|生我的?气|怪我/i,
    replies: [say('No.', '没有。'), say('No. Why, what have you done?', '没有啊。怎么，你干什么了？')],
  },
  us: {
    about:
      /\b(who|what) am i\b|\bam i\b.*\b(friend|to you)\b|\bare we\b|\b(mean|matter) to (you|u)\b|\b(think|feel|know) (of|about) me\b|我是谁|我是你的?(什么|谁)|我(对|在)你|我们(是|算)(什么|朋友)|觉得我/i,
    replies: [
      say('The one who writes.', '给我写信的那个人。'),
      say(
        "You're the one who writes. When the phone is quiet for long, I check whether it is broken.",
        '你是那个会给我写信的人。手机太久没响，我都要看看是不是坏了。',
      ),
      say(
        'Somebody far away who asks how my day was. I have grown used to it.',
        '一个离得很远、还会问我今天过得怎么样的人。我都习惯了。',
      ),
    ],
  },
  you: {
    about:
      /\b(miss|like|love|remember|know|hear|trust|dream(ed|t)? (of|about)) me\b|(想|喜欢|爱|记得|认识|相信|梦(见|到))我(?!.*什么)/i,
    replies: [
      say('Yes.', '嗯。'),
      say('Yes. Why else would I look at this phone so often?', '当然，不然我老看手机干嘛？'),
      say("Of course. You're the one who writes.", '当然啦，你是那个会给我写信的人。'),
    ],
  },
  real: {
    about:
      /\b(real|robot|bot|ai|human|a game|computer program|simulation|alive)\b|真人|机器人|人工智能|游戏|程序|活的/i,
    replies: [
      say('As real as my rent.', '跟我的房租一样真。'),
      say('I pay rent and I have wet feet. How much more real does it get?', '我交房租，鞋还会湿。还要怎么真？'),
    ],
  },
  joke: {
    about:
      /\b(joke|make me laugh|cheer me up|a story|something (funny|nice|interesting))\b|笑话|逗我|讲个|说点(什么|好玩|开心)/i,
    replies: [
      say(
        'A snail moves in upstairs. Two weeks later there is a knock: it has come about the noise.',
        '楼上搬来一只蜗牛，两周后有人敲门：它是下来嫌我吵的。',
      ),
      say(
        'Two umbrellas meet in the rain. Says one: "Lovely weather." Says the other: "Are you working today?"',
        '两把伞在雨里碰上了。一把说：“天气真好。”另一把说：“你今天也上班？”',
      ),
      say(
        'The lift in our house is stuck between two floors. The caretaker says that it is thinking.',
        '我们楼的电梯卡在两层中间，管理员说它在思考人生。',
      ),
    ],
  },
  favour: {
    about: /\b(can|could|will|would) (you|u)\b(?!.*\btell me\b).*\b(me|us)\b|帮我|陪我|(能|会|可以)(不能)?给我/i,
    replies: [
      say("I'll think about it.", '我考虑一下。'),
      say("I'd like to. From here, all I can lend you is an ear.", '我挺愿意的，可隔着手机，能借你的只有一只耳朵。'),
    ],
  },
  age: {
    about: /\bhow old\b|\b(your|ur) (age|birthday)\b|多大(了|年纪)?[？?]?$|几岁|你.*生日|年龄/i,
    replies: [
      say('Old enough for a bank loan.', '够年纪贷款了。'),
      say(
        "Old enough for a bank loan, too young to read it. You'll hear about the birthday when there is cake.",
        '够年纪贷款，还没到看得懂合同的年纪。生日嘛，有蛋糕的时候告诉你。',
      ),
    ],
  },
  love: {
    about:
      /\b(crush|dating|dates?|(boy|girl)friend|single|in love|married|marry|husband|wife)\b|男朋友|女朋友|对象|恋爱|心上人|单身|结婚|暗恋/i,
    replies: [
      say('Nobody. I have a cat.', '没有，我有猫。'),
      say(
        'Nobody yet. That part of me is still in a box marked “kitchen”.',
        '还没有。我这部分还在写着“厨房”的箱子里。',
      ),
    ],
  },
  offer: {
    about: /\b(want|like|fancy) (some|one|any|a (bite|cup|piece))\b|要不要(来|吃|喝)|来一(碗|杯|口|块)/i,
    replies: [say('Always.', '要。'), say('Always. Slide it under the door.', '要！从门缝底下塞进来就行。')],
  },
  photo: {
    about: /\b(photos?|pictures?|selfie|postcards?)\b|照片|自拍|明信片/i,
    replies: [
      say('One a day, by postcard.', '一天一张，明信片。'),
      say("One a day, by postcard. My hand isn't steady enough for more.", '一天一张，明信片。再多手就抖了。'),
    ],
  },
  reason: {
    about: /\bwhy\b.*\b(move|come|came|live|choose|chose|here)\b|为(什么|啥).*(来|搬|选)/i,
    replies: [
      say('I was left a key.', '有人留给我一把钥匙。'),
      say('My aunt left me her keys. One does not argue with keys.', '姑妈把钥匙留给了我。有钥匙，总得去开门嘛。'),
    ],
  },
  aunt: {
    about: /\baunt(ie)?\b(?!'s)|姑妈(?!小厨)/i,
    replies: [
      say('Travelling.', '出远门了。'),
      say("Travelling. She sends me pictures of other people's kitchens.", '出远门了，老给我寄别人家厨房的照片。'),
    ],
  },
  bedtime: {
    about: /\b(time|when)\b.*\b(go to bed|sleep|bedtime)\b|几点(钟)?(睡|上床)|什么时候睡/i,
    replies: [
      say('At about half past ten.', '十点半左右。'),
      say('At about half past ten, if the book lets me.', '十点半左右，得看书放不放我走。'),
    ],
  },
  poem: {
    about: /\bpoems?\b|诗/i,
    replies: [
      say(
        'The kettle sings, the cat complains. Somebody writes, and then it rains.',
        '水壶唱歌，猫在埋怨。有人来信，雨就下远。',
      ),
      say(
        'One lamp is crooked, one is straight. I like the one that leans. It’s late.',
        '一盏灯歪，一盏灯正。我爱歪的。夜深人静。',
      ),
    ],
  },
  self: {
    about:
      /\b(about|describe) yourself\b|\b(tell|know).*\babout you\W*$|\bwho are you really\b|介绍(一下)?(你)?自己|你是(个)?(什么样|怎样)的人/i,
    replies: [
      say('{hobby}, {cat}, and a key.', '{hobby}、{cat}，还有一把钥匙。'),
      say(
        'I come from {origin}, I like {hobby}, and {cat} puts up with me.',
        '我从{origin}来，喜欢{hobby}，{cat}勉强受得了我。',
      ),
    ],
  },
  homesick: {
    about: /\b(miss|homesick)\b.*\b(home|there|it|old|family)\b|\bhomesick\b|想家|想念/i,
    replies: [say('Now and then. Mostly the food.', '偶尔，主要是想吃的。')],
  },
  mind: {
    about:
      /\b(thinking (about|of)|on your mind|bothering|worr(y|ied|ies)|regrets?|wish for|dream of doing)\b|在想什么|想什么呢|心事|烦恼|后悔|担心什么/i,
    replies: [say('{news}', '{news}')],
  },
  wishes: {
    about:
      /\b(need|want)\b.*\b(anything|something|from me|for (your )?birthday)\b|\bwhat do (you|u) (need|want)\b|\bmake (you|u) happy\b|(需要|缺|想要)(点)?(什么|啥)/i,
    replies: [
      say('A second cup.', '再来一个杯子。'),
      say(
        "A second cup, and more hours like this one. I'd start with the cup.",
        '再来一个杯子，再多几个这样的钟头。先从杯子开始吧。',
      ),
    ],
  },
  gift: {
    about:
      /\b(gift|present|(my|the) treat|(money|food|meal|lunch|dinner) i (sent|ordered|bought)|parcel from me|(get|got|received?) my money)\b|\bdid i (give|send|buy|treat|bring|get|order) (for )?(you|u)\b|礼物|(我|给你)(送|寄|转|点|买)[的了]|我(.天|刚才?)?(请|送)(了你|你.*[的了])|我请的|收到我的钱|我给了?你(什么|啥|多少)/i,
    replies: [
      say('{gift}, {given}. Thank you!', '{given}的{gift}，谢谢你！'),
      say("{gift}, {given}! I don't forget such things.", '{given}的{gift}！这种事我可忘不了。'),
    ],
    otherwise: say("Nothing has come yet. I'll look under the mat.", '还没收到呢，我去门垫下面看看。'),
  },
  taste: {
    about: /\b(favou?rite|best) (food|dish|meal|snack)\b|最(喜欢|爱)吃/i,
    replies: [
      say('Noodles on a Sunday.', '周日的面。'),
      say('Noodles on a Sunday, in a bowl that is too small.', '周日的面，碗还得小一号。'),
    ],
  },
  music: {
    about:
      /\b(music|instruments?|band)\b|\bdo (you|u) (like to |like |enjoy |love )?sing(ing)?\W*$|音乐|乐器|乐队|你(会|爱|喜欢)唱/i,
    replies: [
      say('I sing, mostly my own.', '我唱歌，多半唱自己写的。'),
      say('I sing! “{song}” is my own, and I can do it in my sleep.', '我唱歌！《{song}》就是我写的，睡着了都能唱。'),
    ],
  },
  window: {
    about: /\bwindow\b.*|窗外|窗户外/i,
    replies: [
      say('The courtyard, and one pigeon.', '院子，和一只鸽子。'),
      say('The courtyard, and a pigeon that believes it is hidden.', '院子，还有一只自以为藏得很好的鸽子。'),
    ],
  },
}
