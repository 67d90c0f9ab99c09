/*
 * Holds the posts that residents put on their phones after a pastime, and the short mottos of some
 * profiles. It is data only: `say` builds each text once, when the module loads, from its English
 * wording first and its Chinese wording second. A post is found through the pastimes in its
 * `after`, and brings its text, its photo flag and its finished comments along, so nothing has to
 * be put together from separate lists. A motto is found through the resident's key instead.
 * `SIGNATURES` is typed with plain string keys, so the compiler accepts a lookup for a resident
 * who has no motto, and the result is then undefined.
 */
import { say, type Pair } from '../../ground/words'
import type { PastimeName } from '../people/personas'

/**
 * One post with its whole conversation. The heron post shows all the parts: it may follow
 * 'stroll', 'bench' or 'sketch', has a photo, and carries three comments, of which the first and
 * the third have an answer and the second stands alone. Neither the author nor the commenters are
 * named in the data, so the words must suit whoever is given them.
 */
export interface PostText {
  /**
   * The pastimes that the post can follow; one of them is enough. The text has to be true after
   * each of them, so a new name belongs here only if the whole post, comments included, still
   * makes sense: "Had the usual" works for 'lunch', 'dinnerOut' and 'feast' alike. The type turns
   * a misspelled pastime into a compile error. It doesn't object to an empty list, but such a post
   * would belong to no pastime.
   */
  after: PastimeName[]
  /**
   * Written in the first person, as the author's own words, and without any placeholder in braces,
   * so the text can be shown as it stands. It may contain line breaks: the list of things seen
   * from the window has six of them in each language and reads as seven lines only where the
   * display keeps them. Both languages should break at the same points.
   */
  says: Pair
  /**
   * Either left out or true; the type has no false, so a post without a photo simply omits the
   * field and reads as undefined, which counts as false in a condition. It is only a mark that a
   * picture goes with the post. No picture is named here, so whatever is shown has to be worked
   * out from elsewhere, for instance from the pastime.
   */
  photo?: true
  comments: [comment: Pair, answer?: Pair][] // `answer` is by the post's author
}

/**
 * Pastimes overlap between entries, so a lookup by pastime can give several posts: 'breakfast'
 * finds both the toast and the alarm clock, while 'sweep' finds only the courtyard. Nothing in the
 * type makes the list cover every `PastimeName`, so a lookup must also cope with no match. Facts
 * have to agree in both languages when a text is edited: ten per cent is 一成 and fifteen is 一成半,
 * and the daisy moves from page 112 to 113 in both. Some texts name places, such as the Firefly
 * and Lantern Row, and must follow if those are renamed.
 */
export const POSTS: PostText[] = [
  {
    after: ['stroll', 'garden'],
    says: say('Went out for five minutes of air. That was an hour ago.', '说好出来透五分钟气，那是一小时前的事了。'),
    photo: true,
    comments: [[say('The park does that.', '小公园就是这样，进去就出不来。')]],
  },
  {
    after: ['stroll', 'bench', 'sketch'],
    says: say(
      'The heron looked at me, and I apologised. I do not know what for.',
      '灰鹤看了我一眼，我就道了歉。也不知道为什么。',
    ),
    photo: true,
    comments: [
      [say('It knows what you did.', '你干了什么它心里有数。'), say('It was ONE sandwich.', '就一个三明治而已！')],
      [say('I bow to it now. It saves time.', '我现在见它直接鞠躬，省事。')],
      [say('It owes me a fish.', '它还欠我一条鱼。'), say('You ask it. I will watch.', '你去要，我在旁边看着。')],
    ],
  },
  {
    after: ['garden', 'plants'],
    says: say(
      'A new leaf. I have told everybody, and now I am telling you.',
      '长新叶子了。能说的人都说过了，现在轮到你们。',
    ),
    comments: [
      [say('Congratulations to you both.', '恭喜你们俩。')],
      [say('Mine has one fewer. So that is where it went.', '我家那盆刚少一片，原来跑你那儿去了。')],
    ],
  },
  {
    after: ['bench', 'window'],
    says: say(
      'Seen from here today:\nnine bicycles,\nfour dogs (one twice),\na man carrying a door,\nthe same man without the door,\nand a child explaining something to a pigeon, patiently, from the beginning.\nI would not live anywhere else.',
      '今天在这儿看见了：\n九辆自行车，\n四条狗（有一条路过两回），\n一个扛着门的男人，\n还是那个男人，门没了，\n一个小孩在给鸽子讲道理，很有耐心，从头讲起。\n别的地方我哪儿也不想住。',
    ),
    comments: [
      [say('But what became of the door?', '所以那扇门呢？'), say('I lie awake over it.', '我也想得睡不着。')],
    ],
  },
  {
    after: ['lunch', 'dinnerOut', 'feast'],
    says: say('Said I would try something new. Had the usual. No regrets.', '说好今天换个菜，结果还是老样子。不后悔。'),
    photo: true,
    comments: [[say('They start cooking it when they see your coat.', '人家看见你的外套就下锅了。')]],
  },
  {
    after: ['lunch', 'dinnerOut', 'guestAtTable'],
    says: say('The table by the window was free. I am taking it as a sign.', '靠窗那桌居然空着，今天一定是个好日子。'),
    photo: true,
    comments: [
      [say('I had only just got up!', '我刚起身！'), say('It was still warm, thank you.', '椅子还是热的，多谢。')],
    ],
  },
  {
    after: ['cook', 'waiting'],
    says: say(
      'Every bowl came back empty today. That is the only review I read.',
      '今天收回来的碗都是空的。我只看这一种评价。',
    ),
    photo: true,
    comments: [
      [say('Two of them were mine.', '有两个是我的。')],
      [
        say('Is there any left for tomorrow?', '明天还有吗？'),
        say('There is always some left for you.', '你的那份总是有的。'),
      ],
    ],
  },
  {
    after: ['breakfast'],
    says: say('The toast fell butter side up. Ask me anything.', '面包掉地上，黄油那面朝上。今天有事尽管找我。'),
    comments: [[say('Draw a card, quickly.', '快去抽卡，趁现在。')]],
  },
  {
    after: ['breakfast', 'wash'],
    says: say(
      'Up before the alarm. I waited, so as not to hurt its feelings.',
      '比闹钟醒得早。怕它没面子，我躺着等它响。',
    ),
    comments: [],
  },
  {
    after: ['dinner'],
    says: say('Cooked for one. There is enough for five. Bring a bowl.', '做的是一人份，出锅够五个人吃。带碗来。'),
    photo: true,
    comments: [
      [say('On my way.', '来了。'), say('That is a bucket.', '你拿的那是桶。')],
      [say('So that is what smells so good on the stairs.', '我说楼道里怎么这么香。')],
    ],
  },
  {
    after: ['dinner', 'bake'],
    says: say('The recipe said "a pinch". We have different hands.', '菜谱上写“少许”。看来我和作者的手不一样大。'),
    comments: [[say('Put a potato in. It never helps, but you get a potato.', '放个土豆进去。没用，但你能多个土豆。')]],
  },
  {
    after: ['bake'],
    says: say('It rose! Mostly on the left, but it rose.', '发起来了！虽然主要是左边发起来了。'),
    photo: true,
    comments: [[say('I will take the left.', '那我要左边。')]],
  },
  {
    after: ['groceries'],
    says: say('Went for eggs. Came home with everything but.', '出门买鸡蛋，除了鸡蛋什么都买了。'),
    photo: true,
    comments: [
      [
        say('They are by the door for a reason.', '鸡蛋摆在门口是有原因的。'),
        say('I walked past them twice.', '我路过了它们两次。'),
      ],
    ],
  },
  {
    after: ['keepShop', 'nightShop'],
    says: say(
      'Stacked the apples into a pyramid. Please take them from the top.',
      '苹果码成了金字塔。求各位从上面拿。',
    ),
    photo: true,
    comments: [[say('Sorry.', '对不起。'), say('I heard it from the back room.', '我在后屋都听见了。')]],
  },
  {
    after: ['nightShop', 'stars'],
    says: say(
      'At this hour the whole street is mine, and it is very well behaved.',
      '这个点儿整条街都是我的，而且特别听话。',
    ),
    comments: [[say('Give it back by seven.', '七点前记得还回来。')]],
  },
  {
    after: ['code', 'trading'],
    says: say(
      'Four hours on one mistake. It was a comma. We are not speaking.',
      '一个错找了四小时，是个逗号。我跟它绝交了。',
    ),
    comments: [[say('Come outside. There are no commas here.', '出来走走吧，外面没有逗号。')]],
  },
  {
    after: ['sew', 'dressmaking'],
    says: say('Put pockets in it. Nobody asked, everybody wanted them.', '给它缝了两个口袋。没人提，但人人都想要。'),
    photo: true,
    comments: [[say('How deep?', '多深？'), say('A paperback and a pear.', '装得下一本书加一个梨。')]],
  },
  {
    after: ['scoop', 'iceCream'],
    says: say('Today’s finding: two scoops melt no faster than one.', '今日发现：两个球并不比一个球化得快。'),
    photo: true,
    comments: [[say('And three?', '三个呢？'), say('Research continues.', '还在研究。')]],
  },
  {
    after: ['study', 'read', 'library'],
    says: say('One more chapter, I said, three chapters ago.', '“再看一章就好”，这话是三章以前说的。'),
    comments: [
      [say('Do not tell me who did it.', '别告诉我凶手是谁。'), say('It is a book about moss.', '这本讲的是青苔。')],
    ],
  },
  {
    after: ['library'],
    says: say(
      'Somebody left a pressed daisy on page 112. I have moved it on to 113.',
      '有人在第 112 页夹了朵小雏菊。我帮它挪到了 113 页。',
    ),
    photo: true,
    comments: [[say('It was on 40 when I had the book.', '我借的时候它还在第 40 页。')]],
  },
  {
    after: ['write', 'letter'],
    says: say(
      'Wrote three pages, kept one sentence. It is a very good sentence.',
      '写了三页，留下一句。不过这句是真好。',
    ),
    comments: [[say('May we hear it?', '能念来听听吗？'), say('I have just crossed it out.', '刚刚也划掉了。')]],
  },
  {
    after: ['guitar', 'sing', 'backing'],
    says: say(
      'Forgot the second verse. Somebody at the back knew it. Thank you, whoever you are.',
      '第二段忘词了，后排有人接了上来。不管你是谁，谢谢。',
    ),
    photo: true,
    comments: [[say('I made it up.', '词是我现编的。'), say('It stays in.', '以后就这么唱。')]],
  },
  {
    after: ['swim', 'lounge'],
    says: say('Twelve lengths. Two of them in the water.', '今天十二个来回，其中两个在水里。'),
    photo: true,
    comments: [[say('The deck chair counts if you kick.', '在躺椅上蹬腿也算。')]],
  },
  {
    after: ['workout', 'coach', 'spar'],
    says: say('Good session. Will somebody come and lift my cup for me?', '练得很到位。谁能来帮我端一下杯子？'),
    photo: true,
    comments: [[say('Wait for the stairs tomorrow.', '明天下楼梯你就知道了。')]],
  },
  {
    after: ['jog', 'forest', 'hoops'],
    says: say(
      'Stopped for the view. Only for the view. I was not out of breath.',
      '停下来是为了看风景。真的，不是因为喘。',
    ),
    photo: true,
    comments: [
      [say('You admired it lying down.', '你是躺着看的。')],
      [say('The trees are showing off this week.', '这礼拜的树可真会显摆。')],
    ],
  },
  {
    after: ['fish', 'deckChair'],
    says: say('The sea and I had a long talk. It did most of the talking.', '跟大海聊了很久，主要是它在说。'),
    photo: true,
    comments: [[say('Did it mention my hat?', '它提到我那顶帽子了吗？')]],
  },
  {
    after: ['drink', 'bartend'],
    says: say('At the Firefly everybody is ten per cent funnier.', '一进萤火虫，人人都比平时好笑一成。'),
    photo: true,
    comments: [[say('Fifteen, after the plum one.', '喝完那杯青梅是一成半。')]],
  },
  {
    after: ['fieldWork', 'farming', 'pens'],
    says: say('Mud to the knees, and I have never felt cleaner.', '泥糊到了膝盖，心里倒是从没这么干净过。'),
    photo: true,
    comments: [[say('Boots off before the stairs, please.', '上楼前请先脱靴子。')]],
  },
  {
    after: ['sweep'],
    says: say(
      'Swept the courtyard. The tree watched, and dropped one more.',
      '院子扫完了。那棵树看了半天，又丢下来一片。',
    ),
    photo: true,
    comments: [[say('It likes the attention.', '它就是想让你多陪它会儿。')]],
  },
  {
    after: ['windowShopping', 'stall', 'gadgets'],
    says: say('Bought nothing on Lantern Row, and it took all my strength.', '在灯笼街什么都没买，用尽了全身力气。'),
    photo: true,
    comments: [[say('What is in the bag, then?', '那袋子里是什么？'), say('Nearly nothing.', '几乎没什么。')]],
  },
  {
    after: ['laundry', 'tidy'],
    says: say('Found: one green sock, not mine. It is welcome to stay.', '捡到绿袜子一只，不是我的。想住下也行。'),
    comments: [[say('So THAT is where he is.', '原来它在你那儿！'), say('He seems happy here.', '它在这儿过得挺好。')]],
  },
  {
    after: ['puzzle', 'tv', 'phone'],
    says: say('An evening with no plans, carried out to the letter.', '今晚没有安排，并且严格照办了。'),
    comments: [[say('An example to us all.', '我辈楷模。')]],
  },
  {
    after: ['cat', 'unpack'],
    says: say('The cat has chosen its place. It is my place.', '猫选好它的位置了，就是我的位置。'),
    photo: true,
    comments: [[say('You had a good run.', '你也算坐过了。')]],
  },
  {
    after: ['haircut', 'makeover'],
    says: say(
      'Did not recognise myself in the shop window. Nodded politely.',
      '路过橱窗没认出自己，还客气地点了个头。',
    ),
    comments: [[say('It suits you both.', '你们俩都挺好看。')]],
  },
  {
    after: ['lanterns'],
    says: say('All those lanterns, and the moon came anyway.', '挂了这么多灯笼，月亮还是来了。'),
    photo: true,
    comments: [[say('Same time next week.', '下周老时间见。')]],
  },
]

/** Mottos in the profiles of some residents without a player. The keys are those of `LOCALS`. */
export const SIGNATURES: Record<string, Pair> = {
  mei: say('Taste first, salt later.', '先尝，再放盐。'),
  jun: say('Back in five minutes.', '五分钟就回来。'),
  bo: say('If we don’t have it, look in the back room.', '店里没有的，后屋有。'),
  ada: say('It works on my desk.', '在我这儿是好的。'),
  tomas: say('Ask the roses.', '有事问月季。'),
  rosa: say('One scoop is a rumour.', '一个球不算吃过。'),
  ines: say('Measure twice.', '量两遍，再下剪。'),
  felix: say('Awake so that you needn’t be.', '我醒着，你们放心睡。'),
  lena: say('Anything you say may end up in chapter nine.', '你说的每句话都可能写进第九章。'),
  kofi: say('One more. That one didn’t count.', '再来一个，刚才那个不算。'),
}
