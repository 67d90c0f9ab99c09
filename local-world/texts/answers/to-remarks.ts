import { say, type Pair } from '../../ground/words'

interface Remark {
  about: RegExp
  grave?: true // answered even if the message also has a question
  asked?: true // also used for questions that have no other answer
  replies: Pair[] // the values for words in braces come from `life/player/about-its-life.ts`
}

/** Only the first entry that matches a sentence can answer it. The last matches all, so its replies must always fit. */
export const REMARKS: Remark[] = [
  {
    about:
      /\b(lost|losing) (my|our|his|her)\b|\b(passed away|died|dying|broke up|dumped|fired|laid off|failed|miscarriage|funeral|divorced?|accident|heart ?broken|depressed)\b|\b(i'm|i am|i feel|i was|is|are|got) (very |so |really )?(sick|ill|hurt|in hospital|scared)\b|失业|被(裁|开除|炒|甩)|丢了(工作|钱|包|手机)|分手|离婚|去世|过世|死了|走丢|生病|病了|住院|受伤|车祸|没考(好|过)|失败|倒霉/i,
    grave: true,
    replies: [
      say("I'm sorry. That is a lot for one day.", '唉，这一天可真够受的。'),
      say("Oh no. I'm here, if you want to tell me more.", '怎么会这样。想说的话，我听着。'),
      say(
        "I'm sorry to hear that. Have something warm, and don't decide anything today.",
        '听着真不好受。喝点热的，今天先别做什么决定。',
      ),
    ],
  },
  {
    about:
      /\bi('ve| have)?\b.*\b(got (a|the|my) (new )?(job|place|raise|promotion|cat|dog|flat|car)|passed|won|promoted|engaged|married|graduated|did it|made it|finished)\b|\bmy birthday\b|\bi'?m in love\b|\bgood news\b|\bhappy (birthday|new year|christmas)\b|生日|升职|涨工资|加薪|考(试)?(过|上)了|通过了|赢了|中奖|找到(新)?工作|订婚|结婚|我?恋爱了|毕业|好消息|成功了|新年好|新年快乐/i,
    grave: true,
    replies: [
      say("That's wonderful! I did a small dance, and I'm not sorry.", '太好了！我原地转了一圈。'),
      say('Really? Congratulations! That calls for cake.', '真的？恭喜恭喜！这得吃块蛋糕。'),
      say("I'm so pleased for you. Tell me everything.", '真替你高兴，快从头讲讲。'),
    ],
  },
  {
    about:
      /\b(love|miss|adore) (you|u)\b|\bproud of (you|u)\b|\b(glad|happy|lucky) (you|to have you)\b|\b(hugs?|kiss(es)?|xo+)\b|爱你|想你|抱抱|喜欢你|为你骄傲|亲亲/i,
    replies: [
      say('I read that twice. Thank you.', '我看了两遍，谢谢你。'),
      say('You have a way of writing just when I need it.', '你总在我需要的时候发消息来。'),
      say("Now I'm smiling at my phone and people stare.", '我对着手机傻笑，别人都在看我。'),
      say("I'll keep that one for a rainy day.", '这句我留着，下雨天再拿出来看。'),
    ],
  },
  {
    about:
      /\b(tired|exhausted|sad|lonely|worried|stressed|anxious|cry|crying|cried|(bad|long|hard|terrible|awful) (day|week)|fight with|argued|quarrel(led)?|can'?t sleep)\b|吵架|难过|好累|累(了|死|坏)|伤心|担心|焦虑|压力|哭|孤单|孤独|糟(糕|透)|不开心|心情不好|睡不着/i,
    replies: [
      say("Sit down for a minute. I'll sit here, you sit there.", '坐一会儿吧，我坐这头，你坐那头。'),
      say('Some days are only good for soup. Have soup.', '有些日子只适合喝汤，去喝碗汤吧。'),
      say("I'm {where}, and I'm thinking of you.", '我在{where}，心里惦记着你。'),
    ],
  },
  {
    about: /\b(thanks?|thank (you|u)|thx|cheers)\b|谢谢|多谢|感谢|谢啦/i,
    replies: [say('Any time.', '不客气。'), say("You're welcome. It was hardly any trouble.", '不客气，举手之劳。')],
  },
  {
    about: /\b(sorry|forgive|my fault|apologi[sz]e)\b|对不起|抱歉|不好意思|我的错/i,
    replies: [
      say("It's forgotten. What was it again?", '早忘了，什么事来着？'),
      say("Don't be. You're here now.", '没事，你这不来了嘛。'),
    ],
  },
  {
    about:
      /\b(bye|good ?night|sleep (well|tight)|sweet dreams|see (you|u|ya)|(be|talk) (back )?(soon|later)|be back|brb|ttyl|going to (bed|sleep)|gotta go)\b|晚安|再见|拜拜|回头聊|(待|等)会(儿)?(再|来|聊|见)|我(去|要)睡|先这样|下了/i,
    replies: [
      say('Good night, or whatever it is over there.', '晚安，不管你那边几点。'),
      say("Until next time. I'll be here.", '回头见，我就在这儿。'),
      say(
        'Sleep well, when you get to it. If you dream of a staircase, say hello.',
        '好好休息。要是梦见一段楼梯，替我打个招呼。',
      ),
    ],
  },
  {
    about:
      /^\W*(hi+|hello|hey+|yo|good (morning|evening|day|afternoon)|morning)\b|你好|您好|^嗨|^哈喽|^喂|在吗|早上好|^早|早安|下午好|晚上好/i,
    asked: true,
    replies: [
      say("Oh, it's you! I'm {doing}.", '呀，是你！我{doing}。'),
      say('Hello! You caught me {doing}.', '你好呀！我{doing}呢。'),
      say('Hello, you. It is {weather} here, and better now.', '你好呀，这儿{weather}，现在更好了。'),
    ],
  },
  {
    about: /\b(good luck|fingers crossed|break a leg|you can do it|take care)\b|加油|祝你|好运|照顾好自己/i,
    replies: [
      say("Thank you. I'll carry it in the left pocket.", '谢谢，我揣在左边口袋里。'),
      say('With that, nothing can go wrong. Hardly anything.', '有你这句话就出不了岔子，基本出不了。'),
    ],
  },
  {
    about: /\bguess what\b|\byou won'?t believe\b|猜猜|你猜/i,
    replies: [say("What? Don't make me guess, I'm bad at it.", '什么？别让我猜，我猜东西可差了。')],
  },
  {
    about: /\b(visit|come (over|and see)|meet) (you|u)\b|\bcome over\b|(来|去)(看|找|见)你|见面/i,
    replies: [
      say("Come as far as the phone lets you. I'll put the kettle on.", '手机能到哪儿你就到哪儿，我先烧上水。'),
    ],
  },
  {
    about: /\b(holidays?|vacation|travell?ing|flying to|going to \p{Lu}\w+)\b|旅行|旅游|出差|度假/iu,
    replies: [
      say('Bring me a stone from there. A small one, I have no shelf.', '帮我带块石头回来，小点的，我没架子。'),
    ],
  },
  {
    about: /\bi('ve|'ll| have)? ?(sent|bought|got|send|sending) (you|u)\b|给你(寄|送|买|转)/i,
    replies: [
      say("For me? I'll look at once.", '给我的？我这就去看看。'),
      say('You should not have. Which way round does it go?', '哎呀，太客气了。哪头朝上？'),
    ],
  },
  {
    about: /\b(ha(ha)+|lol|lmao|rofl|hehe|funny|hilarious)\b|哈哈|嘿嘿|呵呵|笑死|好笑|真逗/i,
    replies: [
      say("Don't encourage me.", '别夸，夸了我更来劲。'),
      say('I was being serious. Mostly.', '我是认真的，基本上。'),
      say('I heard that from here.', '你笑得我这儿都听见了。'),
    ],
  },
  {
    about:
      /\b(you|u)('re| are| r| look| sound| sing)\b.*\b(great|nice|cute|sweet|beautiful|pretty|lovely|amazing|best|wonderful|smart|clever|kind|cool|talented)\b|\b(love|like) (your|ur)\b|\bnice \w+\W*$|你\S*(真|好|太|很|最|得)\S*(棒|可爱|好看|漂亮|厉害|聪明|善良|温柔|有趣|美|帅|好|不错)/i,
    replies: [
      say('Say that again, slowly. I want to remember it right.', '再说一遍，慢点，我想记准确。'),
      say('You should see me before breakfast.', '你是没见过我吃早饭前的样子。'),
    ],
  },
  {
    about:
      /\b(you|u|you're|ur)\b.*\b(stupid|idiot|boring|ugly|annoying|useless|liar|weird|rude)\b|^\W*(stupid|idiot|boring|liar)\b|\b(hate (you|u)|shut up)\b|你.*(笨|蠢|傻(?!笑)|烦)|^(笨|傻|蠢)|讨厌你|你.*(奇怪|古怪)|闭嘴|骗子|没用|答非所问/i,
    replies: [
      say('Ouch. I have had better letters.', '哎哟，这话可不怎么好听。'),
      say("I'll pretend that this one got lost in the post.", '这条我就当没收到。'),
    ],
  },
  {
    about:
      /\b(bored|boring day|at work|at school|working|studying|in class|stuck in|commuting)\b|无聊|在上班|上课|加班|开会|堵车|写作业/i,
    replies: [
      say("Then look busy. I'll keep quiet.", '那你装得忙一点，我不出声。'),
      say("I'll send you some of my air. It smells of bread today.", '给你捎点我这儿的空气，今天有面包香。'),
    ],
  },
  {
    about:
      /\b(had|having|made|making) (a |an |some |my )?(breakfast|lunch|dinner|supper|snack|pizza|soup|coffee|tea|noodles|cake)\b|\bi('m| am| was)? ?(just )?(ate|eating|cooked|cooking|baked|baking|hungry|starving)\b|我(刚|正|在)?(吃|做)(了|完|饭|早|午|晚|的|着)|我(好)?饿/i,
    replies: [
      say('And was it good? I collect other people’s dinners.', '好吃吗？我专爱听别人吃了什么。'),
      say("Now I'm hungry, too. Well done.", '说得我也饿了，真有你的。'),
    ],
  },
  {
    about: /\b(raining|snowing|sunny|cold|hot|windy|storm)\b.*|下雨|下雪|好冷|好热|大太阳|刮风/i,
    replies: [
      say('Here it is {weather}. Between us we have a whole forecast.', '我这儿{weather}，咱俩凑一份天气预报。'),
      say('Take a coat, or take it off. You know what I mean.', '该加衣服加衣服，该脱就脱，你懂的。'),
    ],
  },
  {
    about:
      /\bi (have|got|own) (a|an|two|three|some) .*\b(cats?|dogs?|pets?|birds?|fish|kitten|puppy)\b|\bmy (cat|dog|kitten|puppy)\b|我(家|也)?(也)?(有|养)(了)?.*(猫|狗|鸟|鱼|宠物)|我家?的?(猫|狗)/i,
    replies: [
      say('What is it called? Mine would like to know, too.', '叫什么名字？我家那位也想知道。'),
      say('Then we are both the staff.', '那咱俩都是伺候的命。'),
    ],
  },
  {
    about: /\b(exam|interview|test|deadline|presentation|moving house|first day)\b|考试|面试|答辩|汇报|截止|搬家/i,
    replies: [
      say("I'm crossing my fingers. It makes typing hard.", '我给你攥着拳头呢，打字都不方便了。'),
      say('You can do that. Eat something first.', '你能行，先吃点东西。'),
    ],
  },
  {
    about:
      /^\W*(please\b|let'?s\b|(go|try|take|eat|call|talk|ask|write|visit|buy|get|say|be|read|rest|drink|stay|wear|bring)\b|tell (her|him|them)\b|don'?t\b|why (don'?t|not)\b|how about\b)|\b(you|u|we) (should|could|must|have to|need to|ought to|can)\b|\b(can|could|would|will) (you|u)\b|^(去|请你?|别|试试|记得|要不|不如|快去|多)|你(应该|该|可以|最好|要不要|能不能|能|会不会)|咱们|我们(去|一起)|一起去|吧[。！!]?$/i,
    asked: true,
    // The player suggests something here. No reply may promise to do it, because residents follow their own plans.
    replies: [
      say('I hear you. My feet make their own plans, though.', '听见啦。不过我这双脚向来自己拿主意。'),
      say(
        "That's a thought. I'm {doing}, and one thing at a time is my limit.",
        '有道理。不过我{doing}，一次只顾得上一件事。',
      ),
      say('You make it sound easy. Maybe it is.', '你说得真轻松，也许真的不难。'),
    ],
  },
  {
    about:
      /^\W*(why|how so|how come|really|seriously|what|huh|for real)( not)?\W*$|^(为什么|为啥|真的(吗|假的)?|是吗|啥|什么|怎么会)\W*$/i,
    asked: true,
    replies: [
      say('Really. I was as surprised as you.', '真的，我也挺意外。'),
      say("That's how it was. I can't explain it either.", '就是这样，我也解释不了。'),
    ],
  },
  {
    about:
      /^\W*(ok(ay)?|k|yes|yep|yeah|no|nope|sure|fine|good|nice|cool|great|right|i see|alright|wow|oh|hm+|mm+)\W*$|^(好(的|吧|呀|啊|嘞)?|嗯+|哦+|噢|行|是的?|对|不|知道了|明白|不错|可以|哇)\W*$/i,
    replies: [say('Good.', '嗯。'), say('Mm.', '好。'), say('Then we agree.', '那就这么说定了。')],
  },
  {
    about: /(?:)/,
    replies: [
      say('Tell me more.', '再说说。'),
      say("Go on, I'm listening.", '你接着说，我听着呢。'),
      say("I didn't know that. And then?", '这我还真不知道，然后呢？'),
      say("I've read it, and I'm thinking about it.", '看到了，我琢磨琢磨。'),
      say('And how is that for you?', '那你觉得怎么样？'),
      say('Hm. I like it when you tell me such things.', '嗯，你跟我说这些，我挺高兴的。'),
    ],
  },
]

/** Answers to questions like "Should I take the job?" */
export const ASKED_FOR_ADVICE: Pair[] = [
  say("I can't see that from here. What does your stomach say?", '我这儿看不出来，你肚子怎么说？'),
  say('You know that better than I do. But sleep on it.', '这你比我清楚，不过先睡一觉再定。'),
  say("I'd say yes. I usually say yes, and look where it got me.", '要我说就去做。我总这么说，你看我现在。'),
]

export const WEATHER_WORDS = {
  sunny: say('sunny', '大晴天'),
  cloudy: say('cloudy', '多云'),
  rainy: say('raining', '在下雨'),
  stormy: say('pouring, with thunder', '又打雷又下暴雨'),
  snowy: say('snowing', '在下雪'),
}

/** Sent to everybody when the weather changes. As that can happen at any hour, no line mentions the time of day. */
export const WEATHER_NEWS = {
  sunny: [
    say('The clouds have moved on. A clear sky over the whole city.', '云散了，全城放晴。'),
    say('Not a cloud left. Somebody has tidied up.', '一片云都不剩，像是有人收拾过。'),
    say('The sky is clear again, and pretends that it always was.', '天又晴了，装作一直这么晴。'),
  ],
  cloudy: [
    say('Clouds are coming in. It should stay dry for now.', '云多了起来，暂时不会下雨。'),
    say('Clouds, of the undecided kind.', '云来了，还没想好下不下。'),
    say('The sky has drawn its curtains.', '天把窗帘拉上了。'),
  ],
  rainy: [
    say('Rain has set in. Take an umbrella if you go out.', '下雨了，出门记得带伞。'),
    say('It is raining. The gutters have found their voice.', '下雨了，屋檐的水管都开了嗓。'),
  ],
  stormy: [
    say('A storm is overhead. The umbrellas are losing.', '暴雨来了，雨伞节节败退。'),
    say('Thunder over the roofs. The cats are under the beds.', '雷声滚过屋顶，猫都进了床底。'),
  ],
  snowy: [
    say('Snow! The whole city has lowered its voice.', '下雪了！整座城都放轻了声音。'),
    say('It is snowing on tiptoe, so as to wake nobody.', '下雪了，踮着脚下的，怕吵醒谁。'),
  ],
}

export const MOODS = {
  early: [say('sleepy', '犯困'), say('fresh', '清爽'), say('hopeful', '满怀期待')],
  day: [say('calm', '平静'), say('curious', '好奇'), say('cheerful', '开心'), say('busy', '忙碌')],
  late: [say('content', '满足'), say('tired in a good way', '累得舒服'), say('thoughtful', '若有所思')],
}
