/**
 * The articles of the newspaper. `{who}` stands for a resident. The other words in braces stand for goods, prices and
 * numbers of the previous two days.
 */
import { say, type Pair } from '../../ground/words'

export type Story = [title: Pair, ...paragraphs: Pair[]]

/** One of these appears each day, in turn. */
export const FEATURES: Story[] = [
  [
    say('Heron takes over bus shelter', '灰鹤进驻公交站'),
    say(
      'The heron stood in the shelter on Willow Street for most of yesterday. It let three buses go.',
      '昨天大半天，那只灰鹤都站在柳树街的候车亭里。三班车来了又走，它一班也没上。',
    ),
    say('"It was there first," said {who}, who waited in the open.', '“是它先来的。”在亭子外面等车的{who}说。'),
  ],
  [
    say('Town clock right twice, by accident', '钟楼的钟意外准了两回'),
    say(
      'For two minutes the clock on Clock Street showed the correct time. Several people were late as a result.',
      '钟楼街的大钟昨天有两分钟走准了，好几位市民因此迟到。',
    ),
    say(
      '{who} calls it a breach of trust. The clock has since recovered.',
      '{who}称这辜负了大家的信任。目前大钟已恢复正常，又不准了。',
    ),
  ],
  [
    say('The pot that has been to every flat', '一口住遍全楼的锅'),
    say(
      'It left its kitchen last spring, full of soup. Since nobody here returns a pot empty, it has not stopped travelling.',
      '去年春天，它装着一锅汤出了门。这里的人从不还空锅，于是它再也没停下来。',
    ),
    say(
      'It is now with {who}, holding dumplings. Its owner could not be found, and may have had it twice without noticing.',
      '眼下它在{who}家，装的是饺子。锅的主人至今没找到，很可能自己已经经手过两回。',
    ),
  ],
  [
    say('Library book returns after eleven years', '一本书借了十一年，回来了'),
    say(
      '"Getting Things Done on Time" was found in the returns box, with a bag of plums.',
      '《如何按时完成每件事》昨天出现在还书箱里，旁边放着一袋李子。',
    ),
    say(
      'The library has accepted the plums. {who} is next on the waiting list, and no longer remembers why.',
      '图书馆收下了李子。排在下一位的是{who}，本人已想不起当年为什么要借。',
    ),
  ],
  [
    say('Who oils the courtyard gate?', '院门是谁上的油？'),
    say(
      'The gate of Willow Court has stopped squeaking, and nobody knows any more who comes home when.',
      '柳苑的院门不响了，从此大家再也不知道谁几点回的家。',
    ),
    say(
      '{who} was seen with a small can, and says it was for a salad.',
      '有人看见{who}拿着个小油壶。本人表示是拌凉菜用的。',
    ),
  ],
  [
    say('Forty-one boots and counting', '第四十一只靴子'),
    say(
      'Anglers at Golden Sands have now landed forty-one boots, all of them left ones.',
      '金沙海滩的钓友迄今已钓起四十一只靴子，全是左脚。',
    ),
    say(
      '{who} believes that the right ones are washed up in another town, whose paper is printing this same story.',
      '{who}认为右脚的都漂到了另一座城，那边的报纸此刻也在登这条新闻。',
    ),
  ],
  [
    say('A bench is turned round', '一条长椅掉了个头'),
    say(
      'Somebody has turned a bench in the Pocket Park to face the hedge. It has been taken ever since.',
      '有人把小公园的一条长椅转过去对着树篱。从那以后它就没空过。',
    ),
    say(
      '"There is a lot going on in a hedge," said {who}, and asked us to lower our voice.',
      '“树篱里的事可多了。”{who}说，并请记者小声一点。',
    ),
  ],
  [
    say('Market cat passes its trial period', '超市的猫转正了'),
    say(
      'After three years on the scales of the Corner Market, the cat has been given a name badge.',
      '在街角小超市的秤上躺了三年之后，那只猫领到了工牌。',
    ),
    say(
      'Customers are reminded to subtract four kilos. {who} paid for it once, and has not been allowed to take it home.',
      '请顾客称重时自行减去四公斤。{who}曾连猫一起付过钱，但没能把它带走。',
    ),
  ],
  [
    say('Choir of one on the stairs', '楼道里的独唱团'),
    say(
      'The stairwell of Building 2 has the best echo in town, and somebody has been using it at six in the morning.',
      '2 号楼的楼道回声全城最好，最近每天早上六点都有人在用。',
    ),
    say(
      'There have been no complaints, but two requests. {who} denies everything, hoarsely.',
      '目前没有收到投诉，倒是收到两次点歌。{who}哑着嗓子否认了一切。',
    ),
  ],
  [
    say('Umbrella lends itself out', '一把自己出借的伞'),
    say(
      'A yellow umbrella hangs on the railings of Lantern Row. It goes when it rains, and is always back when it stops.',
      '灯笼街的栏杆上挂着一把黄伞。一下雨它就不见，雨一停准回来。',
    ),
    say(
      'Last week it came back mended. {who} has hung a second one beside it, "so that it can have a day off".',
      '上周它回来的时候还被补好了。{who}在旁边又挂了一把，“好让它也能歇一天”。',
    ),
  ],
  [
    say('Sunflowers face the wrong way', '向日葵集体朝错了方向'),
    say(
      'A whole row at Sunflower Farm has turned its back on the sun and is watching the lane.',
      '向阳农场有一整排向日葵背对太阳，齐刷刷望着田园路。',
    ),
    say(
      '{who}, who walks past with a rather bright hat, does not wish to comment.',
      '每天戴着一顶亮黄帽子路过的{who}不愿置评。',
    ),
  ],
]

export const PRICES: Story = [
  say('{dearer}: up. {cheaper}: down', '{dearer}涨了，{cheaper}跌了'),
  say(
    '{dearer} went from {dearerWas} to {dearerIs} at the Corner Market yesterday, more than anything else on the shelves.',
    '昨天街角小超市里涨得最多的是{dearer}，从 {dearerWas} 元到了 {dearerIs} 元。',
  ),
  say(
    '{cheaper}, on the other hand, was down from {cheaperWas} to {cheaperIs}. Plan your dinner accordingly.',
    '会拿{cheaper}做菜的有福了：前天还要 {cheaperWas} 元，昨天只要 {cheaperIs} 元。',
  ),
]

export const FIGURES: Story = [
  say('Yesterday, counted', '数一数昨天'),
  say(
    'Meals eaten out: {meals}. Things made by hand: {made}. Wages paid: {wages}, all told.',
    '下馆子 {meals} 顿，亲手做出东西 {made} 样，全城一共发了 {wages} 元工钱。',
  ),
  say('The sun went down once, as planned.', '太阳落山一次，符合预期。'),
]
