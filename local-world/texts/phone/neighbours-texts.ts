import type { BubbleEmote } from '@/game/sprites/animations/bubbles-and-cart'
import { say, type Pair } from '../../ground/words'

export const POSTCARDS: { text: Pair; mood: BubbleEmote }[] = [
  { mood: 'heart', text: say('It is lovely here.\nWish you were, too.', '这儿真好。\n要是你也在就好了。') },
  { mood: 'note', text: say('Too short a visit.\nI shall be back.', '待得太短了。\n我还会来的。') },
  { mood: 'shy', text: say('I saved you a spot.\nNo hurry.', '给你留了个位置。\n不着急。') },
  { mood: 'note2', text: say('Came for five minutes.\nIt may be an hour.', '本想待五分钟，\n看样子得一个钟头。') },
]

export const WELCOME = {
  postcard: {
    mood: 'heart',
    text: say('Our courtyard at its best.\nNow it is yours too.', '咱们院子最好看的样子。\n现在也是你的了。'),
  },
  thanks: say('Thank you! I may need the ladder first.', '谢谢！我可能先要借梯子。'),
  photo: say('The park, ten minutes from your door. Go before the geese wake.', '公园离你家十分钟，趁鹅还没醒赶紧去。'),
  befriended: say('You said yes! I shall be unbearable about it.', '你答应啦！我要得意好几天。'),
  saidYes: say('{friend} wants to be close friends. {name} says yes.', '{friend}想和{name}做密友，{name}答应了。'),
} as const

/** A neighbour's text message, and the resident's answer, if any. No text may suggest a meeting: nobody would go. */
export const EXCHANGES: [Pair, Pair?][] = [
  [
    say('The Blue Bowl has the long noodles again.', '蓝碗今天又有长寿面。'),
    say('I know. My window is open on purpose.', '知道，我的窗户就是为这个开着的。'),
  ],
  [
    say('I still have your umbrella.', '你的伞还在我这儿。'),
    say('Keep it. It only rains when I carry it.', '你留着吧，我一带伞就下雨。'),
  ],
  [say('Saw you across the street and waved. It was not you.', '隔着街看见你，挥了半天手，结果不是你。')],
  [
    say('How do you keep basil alive?', '罗勒到底怎么才能养活？'),
    say('I buy a new one every week.', '我每周买一盆新的。'),
  ],
  [
    say('I have gossip. It is too long to type.', '我有个八卦，太长了，懒得打字。'),
    say('Hum it on the stairs. I shall understand.', '那你上楼的时候哼出来，我听得懂。'),
  ],
  [say('The bakery has the plum ones again. Run.', '面包店又有梅子馅的了，快跑。')],
  [
    say('Is it you who hums on the stairs?', '楼道里哼歌的是你吗？'),
    say('That depends. Is this a complaint?', '看情况，你是来投诉的吗？'),
  ],
]

/** Three messages in a group chat: by one member, another, and the first again. */
export type Round = [Pair, Pair, Pair]

const round = (en: string, zh: string): Round => {
  const [ens, zhs] = [en.split(' | '), zh.split(' | ')]
  const line = (index: number) => say(ens[index]!, zhs[index]!)
  return [line(0), line(1), line(2)]
}

export const COURT_ROUNDS = [
  round(
    'Whose red sock is in the willow? | How high up? | Too high. It lives there now.',
    '柳树上那只红袜子是谁的？ | 挂得多高？ | 太高了，它以后就住那儿了。',
  ),
  round(
    'The lift is making the noise again. | The hum or the sigh? | The sigh.',
    '电梯又出那个声了。 | 嗡嗡的还是叹气的？ | 叹气的。',
  ),
  round(
    'Free courgettes by the gate. | Again? | Please. They keep coming.',
    '门口有西葫芦，随便拿。 | 又来？ | 求你们了，它们长个没完。',
  ),
  round(
    'Has anybody got a ladder? | Behind the bins. | Has anybody got a second ladder?',
    '谁家有梯子？ | 垃圾桶后面。 | 谁家还有一把梯子？',
  ),
  round(
    'The heron is back. | Lids on, everybody. | He has learnt lids.',
    '那只灰鹤又来了。 | 大家盖好盖子。 | 它学会开盖子了。',
  ),
  round(
    'Who practises the clarinet? | Sorry. | No, go on. I want to hear how it ends.',
    '是谁在练单簧管？ | 抱歉。 | 别停，我想听听结尾。',
  ),
  round(
    'A parcel for "the tall one" is here. | That could be three of us. | It smells of cheese. Hurry.',
    '有个包裹写着“高个子收”。 | 那有三个人。 | 闻着像奶酪，快来。',
  ),
  round(
    'Is the pool open? | Open, yes. Warm, no. | Character building.',
    '泳池开了吗？ | 开是开了，就是不暖和。 | 正好锻炼意志。',
  ),
  round(
    'Found: one key with a wooden fish. | Mine! | It is under the third flowerpot.',
    '捡到一把钥匙，挂着木头小鱼。 | 我的！ | 压在第三个花盆底下了。',
  ),
  round(
    'Something smells wonderful on our stairs. | Dumplings. Bring a plate. | I am outside your door.',
    '楼道里什么东西这么香。 | 饺子，带盘子来。 | 我已经在你门口了。',
  ),
  round('The bench has been painted. | When? | Ask my trousers.', '长椅刚刷了漆。 | 什么时候？ | 问我的裤子。'),
  round(
    'Chess in the courtyard on Sunday? | Only if the cat stays off the board. | No promises.',
    '周日院子里下棋吗？ | 猫不上棋盘我就来。 | 这可保证不了。',
  ),
  round(
    'Who waters my fern? It looks so well. | I thought it was mine. | Let us share it.',
    '谁在给我的蕨浇水？长得真好。 | 我以为是我的。 | 那就算咱俩的。',
  ),
  round(
    'The tram was on time today. | Are you sure it was not yesterday’s? | Now I am not.',
    '今天电车准点了。 | 确定不是昨天那班？ | 你这么一说我不确定了。',
  ),
  round(
    'I need one egg. | I have one egg. | This is why I live here.',
    '急需一个鸡蛋。 | 我正好有一个。 | 这就是我住这儿的原因。',
  ),
  round(
    'There is a box of books by the door. | Any good? | The last page of one is missing. Riveting.',
    '门口有一箱旧书。 | 好看吗？ | 有一本缺最后一页，特别揪心。',
  ),
  round(
    'The lamp by the gate flickers. | It is Morse. | Then it cannot spell.',
    '大门口的灯一闪一闪的。 | 那是摩斯电码。 | 那它错别字真多。',
  ),
  round(
    'Who left a bicycle in the hedge? | It is resting. | Tell it the hedge is not.',
    '谁把自行车停树篱里了？ | 它在休息。 | 树篱可休息不了。',
  ),
  round(
    'Swallows under our eaves! | How many? | Five mouths. I counted twice.',
    '我们屋檐下来燕子了！ | 几只？ | 五张嘴，我数了两遍。',
  ),
  round('Does anybody know how to fold a fitted sheet? | No. | Nobody does.', '有人会叠床笠吗？ | 不会。 | 没人会。'),
  round('I have made jam. | What kind? | It began as plum.', '我熬了果酱。 | 什么味的？ | 一开始是梅子。'),
  round(
    'Thanks to whoever swept the steps. | It was the wind. | Thanks to the wind.',
    '谢谢扫台阶的那位。 | 是风扫的。 | 那谢谢风。',
  ),
]

export const FLAT_ROUNDS = [
  round(
    'We are out of milk. | There is some in the door. | That is not milk any more.',
    '牛奶没了。 | 冰箱门上还有。 | 那已经不是牛奶了。',
  ),
  round(
    'Whose turn are the dishes? | They are soaking. | Since Monday.',
    '轮到谁洗碗了？ | 泡着呢。 | 从周一泡到现在。',
  ),
  round('I forgot my key. | I am in. Knock. | I am knocking.', '我忘带钥匙了。 | 我在家，敲门就行。 | 正敲着呢。'),
]
