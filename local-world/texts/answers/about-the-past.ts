/** What a resident answers when its player asks about the past. The answers must fit, however an activity went. */
import { say, type Pair } from '../../ground/words'
import type { PastimeName } from '../people/personas'

interface Subject {
  about: RegExp // matches the player's question, in English or in Chinese
  of: PastimeName[] // the answer is about the pastime in this list that the resident did last
  told: Pair[] // the shortest first; a line is used only if all its words in braces are known
}

const on = (en: string, zh: string, of: PastimeName[], ...told: Pair[]): Subject => ({
  about: new RegExp(`\\b(${en})\\b|${zh}`, 'i'),
  of,
  told,
})

/** A question is about the first subject that it matches. */
export const SUBJECTS: Subject[] = [
  on(
    'sing|sang|sung|songs?|singing|on stage|audience|applause|clap(ped)?|(was|were|did)\\b.*\\b(gig|concert|show|performance)',
    '唱|歌|舞台|观众|掌声|开放麦|演出.*(怎|如何|顺利|成功|好吗)',
    ['sing'],
    say('They clapped, and somebody whistled.', '大家鼓掌了，还有人吹口哨。'),
    say(
      "I forgot the second verse and made one up. They clapped. I'll live on it for a week.",
      '第二段忘词了，我现编的。大家居然鼓掌了，够我回味一周。',
    ),
  ),
  on(
    'fish(ing|ed)?|catch|caught|bite|rod',
    '钓|鱼(?!香)|上钩',
    ['fish'],
    say('{catch}.', '{catch}。'),
    say('{catch}! I apologised to the worm first.', '{catch}！下竿前我先跟蚯蚓道了歉。'),
  ),
  on(
    'beach|sea|seaside|waves?|sand|shells?',
    '海滩|沙滩|海边|大海|看海|浪|贝壳',
    ['fish', 'deckChair'],
    say('The sea is still there. I checked.', '海还在，我确认过了。'),
    say(
      'Sand in both shoes, and a gull that stood beside me like a business partner.',
      '两只鞋里都是沙，还有只海鸥站我旁边，像个合伙人。',
    ),
  ),
  on(
    'swim(ming)?|swam|pool|water|lengths|dip',
    '游泳|泳池|池子|水(冷|凉|里|温|怎)|下水',
    ['swim', 'lounge'],
    say('Cold for one minute, then lovely.', '冷一分钟，然后就舒服了。'),
    say('I squelched all the way home. Worth it.', '一路吧唧吧唧走回来的，值。'),
  ),
  on(
    'pigs?|hens?|cows?|chickens?|animals?|goats?',
    '猪|鸡(?!蛋)|牛(?!奶|肉)|羊|牲口|动物',
    ['pens'],
    say('Loud, and very pleased to see the bucket.', '嗓门很大，见了桶特别热情。'),
    say('They all turned round for the bucket. Not one of them for me.', '全都是冲着桶来的，没一个是冲着我。'),
  ),
  on(
    'farm(ing|ed)?|fields?|hoe|harvest|vegetables?|tomato(es)?|dungarees',
    '农场|下地|地里|田|种地|锄头|收成|番茄|蔬菜',
    ['fieldWork', 'farming', 'pens'],
    say('Green side up. That is all of farming.', '绿的那头朝上，种地就这么点事。'),
    say('My row was nearly straight. My back is not.', '我那一垄差不多是直的，腰可不是。'),
  ),
  on(
    'hair(cut|dresser|style)?|barber|fringe',
    '头发|理发|发型|剪发|刘海',
    ['haircut'],
    say('Lighter. My neck feels the wind.', '轻快多了，脖子后面凉飕飕的。'),
    say('I said "just a little". It made no difference.', '我说了“稍微修修”，说了也没用。'),
  ),
  on(
    'sew(ing|n|ed)?|needle|sleeves?|shirt|dressmak(er|ing)|thimble',
    '缝|针线|袖子|裁缝|做衣服|衬衫',
    ['dressmaking'],
    say('It has two sleeves. I counted.', '有两只袖子，我数过。'),
    say(
      'I made a thing with sleeves! One pocket is sewn shut, for decoration.',
      '我做了件带袖子的！有个口袋缝死了，算装饰。',
    ),
  ),
  on(
    'clothes|outfit|wear(ing)?|hat|cap|jacket|dress|fitting room|try(ing)? on',
    '衣服|穿|帽子|外套|裙子|试衣',
    ['makeover', 'windowShopping', 'dressmaking'],
    say('I left by way of every mirror in the shop.', '我是照着店里每一面镜子走出来的。'),
    say('One jacket was wonderful, for somebody else.', '有件外套特别好看，穿别人身上的话。'),
  ),
  on(
    'stall|granny gu|haggl(e|ed|ing)|bargain',
    '摊|顾奶奶|讲价|还价|砍价',
    ['stall'],
    say('I paid full price, and got a biscuit for trying.', '原价买的，奖励我一块饼干。'),
    say('I named a price. Granny Gu laughed for some time.', '我还了个价，顾奶奶笑了好一会儿。'),
  ),
  on(
    'groceries|supermarket|corner market|trolley|shopping|buy|bought|market',
    '买菜|超市|推车|购物|买(了|过|到|什么|啥|东西)',
    ['groceries', 'stall', 'windowShopping'],
    say('Food, mostly. The bag held.', '主要是吃的，袋子撑住了。'),
    say('Everything but what I went for.', '什么都买了，除了本来要买的那样。'),
  ),
  on(
    'ice ?cream|scoops?|vanilla',
    '冰淇淋|冰激凌|雪糕',
    ['iceCream'],
    say('Two scoops. No regrets.', '两个球，不后悔。'),
    say('It melted faster than I ate. I came second.', '它化得比我吃得快，我得了第二名。'),
  ),
  on(
    'gym|work(ed|ing)? ?out|exercis(e|ed|ing)|muscles?|train(ed|ing)|treadmill|weights|sore|legs',
    '健身|锻炼|运动|肌肉|跑步机|腿|腰|酸',
    ['workout', 'jog', 'spar', 'hoops'],
    say('Everything hurts, proudly.', '哪儿都疼，疼得很骄傲。'),
    say('I have met a muscle that I did not know. We are not on good terms.', '我认识了一块新肌肉，目前关系不太好。'),
  ),
  on(
    'fight|fought|spar(red|ring)?|box(ing|ed)|gloves|punch(ed)?',
    '打架|切磋|打拳|拳击|拳套',
    ['spar'],
    say('We bowed, and counted our teeth. All there.', '互相鞠躬，数了数牙，都在。'),
    say('The gloves made me feel like a lobster. A brave one.', '戴上拳套我像只龙虾，勇敢的那种。'),
  ),
  on(
    'jog(ged|ging)?|ran|run(ning)?|lake|ducks?',
    '跑步|跑了|绕湖|湖边|鸭子',
    ['jog'],
    say('Once round the lake, nearly.', '绕湖一圈，差一点点。'),
    say(
      'I set off much too fast, for the look of it. A duck saw the rest.',
      '为了好看，起步太快。后面的事，鸭子都看见了。',
    ),
  ),
  on(
    'basketball|hoops?|ball',
    '篮球|投篮|球场',
    ['hoops'],
    say('It went in. Only a squirrel saw it.', '进了，只有松鼠看见。'),
    say('I retired at the top. There was one other player, a squirrel.', '我在巅峰退役了。对手是一只松鼠。'),
  ),
  on(
    'library|librarian',
    '图书馆|借书',
    ['library'],
    say('Quiet. I laughed once, and was looked at.', '很安静，我笑了一声，被看了一眼。'),
    say('I hid my book behind the atlases, for next time.', '我把书藏在地图册后面了，下次接着看。'),
  ),
  on(
    'chess|board games?|lodge',
    '下棋|棋',
    ['lodge'],
    say('I lost slowly.', '输得很慢。'),
    say('They said it was a friendly game. It was friendly for them.', '他们说是友谊赛，友谊都在他们那边。'),
  ),
  on(
    'cak(e|es)|bak(e|ed|ing)|oven|dough|pie',
    '蛋糕|烘焙|烤(?!鱼)|点心|面团',
    ['bake'],
    say('It rose. So did I, to look at it, twice.', '发起来了，我也起来看了它两回。'),
    say('The sugar and the salt live in very similar jars. It worked out.', '糖和盐的罐子长得太像了，好在成了。'),
  ),
  on(
    'restaurant|blue bowl|eating out|table for friends|treat(ed)?|bill',
    '餐馆|馆子|蓝碗|请客|买单|聚餐',
    ['feast', 'dinnerOut'],
    say('Too much was ordered, and nothing was left.', '点多了，也吃完了。'),
    say('There was one dumpling left. I was polite to it for a while.', '最后剩一个饺子，我跟它客气了半天。'),
  ),
  on(
    'bar|drinks?|drank|cocktail|firefly|glass of|tipsy|drunk',
    '酒吧|喝酒|喝了|喝一杯|喝醉|鸡尾酒|萤火虫',
    ['drink'],
    say('Something in a nice colour.', '颜色很好看的一杯。'),
    say(
      'I pointed at the bottle with the nicest colour. I still have the little umbrella.',
      '我指了颜色最好看的那瓶，小伞还留着呢。',
    ),
  ),
  on(
    'parcel|package|software|paper kite',
    '包裹|快递|纸鸢',
    ['parcel'],
    say('Delivered. They took me for a colleague.', '送到了，他们把我当成了同事。'),
    say(
      'I dropped it off, was given a desk, and left before the meeting.',
      '送到以后他们还给我安排了座位，我赶在开会前溜了。',
    ),
  ),
  on(
    'hammer(ing)?|renovat(e|ed|ing|ion)|nails?|wallpaper|builders?',
    '装修|锤子|钉子|墙纸|师傅',
    ['renovate'],
    say('Two more weeks, says the builder. As every week.', '师傅说再两周，每周都这么说。'),
    say('I was handed a hammer and no instructions. The wall is still up.', '给了我一把锤子，没给说明。墙还立着呢。'),
  ),
  on(
    'doctor|hospital|check-?up|clinic',
    '医院|医生|体检|看病',
    ['checkUp'],
    say('All in order.', '一切正常。'),
    say('They say that I will last.', '医生说我还挺耐用。'),
  ),
  on(
    'bath|shower|bubbles',
    '泡澡|洗澡|浴缸',
    ['bath'],
    say('Long and hot.', '又久又热。'),
    say('I came out pink and at peace with everybody.', '出来的时候红扑扑的，跟谁都和解了。'),
  ),
  on(
    'tv|television|films?|movies?|series',
    '电视|电影|看剧|剧',
    ['tv'],
    say('It ended well. I said it would.', '结局很好，我早说了。'),
    say('I know who did it. I knew it from the hat.', '我知道是谁干的，看帽子就知道。'),
  ),
  on(
    'letters?|writ(e|ing|ten) to|wrote to|post office',
    '写信|寄信|信写',
    ['letter'],
    say('It is in the post.', '寄出去了。'),
    say('It got longer than the day it was about.', '写得比那天本身还长。'),
  ),
  on(
    'unpack(ed|ing)?|box(es)?|luggage|bags|stuff|bring|brought',
    '拆箱|箱子|行李|收拾好',
    ['unpack'],
    say('One box is empty. I sit on the others.', '空了一箱，其余的当凳子。'),
    say('The kettle came out first. The rest can wait.', '先拆出来的是水壶，别的不急。'),
  ),
  on(
    'laundry|clean(ed|ing)?|tid(y|ied|ying)|dishes|chores',
    '洗衣|打扫|卫生|家务|收拾',
    ['laundry', 'tidy'],
    say('Done. Don’t look behind the door.', '弄好了，门后面别看。'),
    say('I checked every pocket first. It pays.', '先把口袋都翻了一遍，有收获。'),
  ),
  on(
    'walks?|walked|stroll(ed)?|parks?|woods|forest|bench',
    '散步|公园|树林|森林|走走|长椅',
    ['stroll', 'bench', 'forest', 'lanterns', 'jog'],
    say('Nothing happened, and it was lovely.', '什么都没发生，挺好的。'),
    say('A pigeon and I took the same way. We did not speak.', '和一只鸽子同了一段路，没说话。'),
  ),
  on(
    'sle(ep|pt)|bed|dream(s|t|ed|ing)?|nap|insomnia|wake|woke',
    '睡|梦|失眠|起床',
    ['sleep', 'nap'],
    say('Well, thank you.', '睡得不错。'),
    say('Well. I had a dream, and lost it before the kettle boiled.', '挺好，还做了个梦，水没烧开就忘光了。'),
  ),
]

/** Answers to questions about a pastime that the resident hasn't finished yet. */
export const AT_IT: Pair[] = [
  say("I'm at it right now.", '正忙这个呢。'),
  say("I'm in the middle of it. I'll know when I'm done.", '正做着呢，完了才知道。'),
]
export const BOUND_FOR_IT = say("I'm just about to find out.", '这就要去了，回头告诉你。')
export const NOT_YET: Pair[] = [
  say('Not yet.', '还没呢。'),
  say("I haven't got round to that yet.", '还没顾上呢。'),
  say("Not yet. When I have, you'll hear it first.", '还没呢，等有了第一个告诉你。'),
]

/** Answers to questions like "What is my dog called?" `{told}` is the sentence in which the player has said it. */
export const FROM_YOU: Pair[] = [
  say('“{told}” Your words.', '“{told}”你自己说的。'),
  say('You told me: “{told}” I do listen.', '你跟我说过：“{told}”我可都听着呢。'),
]

export const WHEN = {
  now: say('Just now', '就刚才'),
  morning: say('This morning', '今天上午'),
  afternoon: say('This afternoon', '今天下午'),
  evening: say('This evening', '今天晚上'),
  yesterday: say('Yesterday', '昨天'),
  before: say('The other day', '前几天'),
}
