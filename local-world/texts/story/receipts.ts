/*
 * Supplies short lines of story text in English and Chinese, and the layouts of two scratch cards.
 * `say` pairs the two languages of a line, so a change of wording has to be made in both. Braces
 * such as `{name}`, `{winner}` and `{loser}` are gaps that whoever shows a line has to fill, and
 * both languages of a line use the same ones. The conversations are lists in speaking order. The
 * cards are the one part that computes something.
 */
import { say, type Pair } from '../../ground/words'

export const HAIR_WISHES: Pair[] = [
  say('Just a little. As if I slept well.', '稍微修修，要像睡了个好觉那样。'),
  say('Like this, but on purpose.', '就现在这样，但要像是故意的。'),
]

export const STYLE_WISHES: Pair[] = [
  say('Like somebody who knows where the bus goes.', '要像个知道公交车往哪儿开的人。'),
  say('Myself, on a good day.', '还是我，状态好的那天的我。'),
]

/**
 * The number belongs to the entry and is not its position: 15, 4 and 11 stay correct if the
 * entries are sorted differently.
 */
export const ACCESSORIES: [style: number, name: Pair][] = [
  [15, say('Glasses, for looking clever through', '一副显得很聪明的眼镜')],
  [4, say('A cap, at an angle', '一顶歪戴的棒球帽')],
  [11, say('A beanie, for all weathers', '一顶四季皆宜的毛线帽')],
]

/** For a resident who leaves the shop without new clothes or accessories. */
export const SAME_AGAIN = say('The same again, but worn on purpose', '还是这一身，穿得更有底气了')

export const CLOTHS: Pair[] = [say('Market Day', '赶集色'), say('Sunday Best', '礼拜天色'), say('Last Bus', '末班车色')]

/**
 * Scratch cards. `cells` returns the amounts of money on a card's cells. `win` is the card's prize, or 0 if the card
 * wins nothing. A cell with the amount 0 is shown as the jackpot.
 */
export const TICKETS = [
  {
    card_key: 'three_of_a_kind',
    card_name: say('Three of a Kind', '三连喜'),
    theme: say('Three equal sums win', '三个相同金额即中奖'),
    price: 5,
    // `win || n` puts the prize into three cells, or harmless fillers if `win` is 0. A prize of 20
    // gives 50, 20, 2, 100, 10, 20, 20, 50, 2, so 20 is there three times. With 0, the fillers
    // give 10, 50 and 2 twice each and the rest once, so no sum reaches three.
    cells: (win: number) => [50, win || 10, 2, 100, 10, win || 500, win || 20, 50, 2],
  },
  {
    card_key: 'gold_rush',
    card_name: say('Gold Rush', '淘金记'),
    theme: say('Four equal sums win', '四个相同金额即中奖'),
    price: 10,
    // Four cells take the prize here. With 0, their fillers make 2, 10, 20 and 50 appear twice
    // each, well short of four. The fixed 0 is the jackpot cell, which is on the card whether it
    // wins or not.
    cells: (win: number) => [10, 200, win || 2, 0, 50, win || 20, 100, win || 2, 20, 500, win || 10, 50],
  },
]

export const FLOPS: Pair[] = [
  say('It rose, looked round, and lay down again.', '它发起来，看了看四周，又躺下了。'),
  say('The sugar and the salt live in very similar jars.', '糖罐和盐罐长得实在太像了。'),
]

export const MOVES: Pair[] = [
  say('Hopeful jab', '试探直拳'),
  say('Windmill', '王八拳'),
  say('Startled heron', '受惊的白鹤'),
  say('Closing the fridge', '关冰箱门'),
  say('Accidental elbow', '无心之肘'),
]

export const VERDICT = say('{winner} wins, and asks at once whether it hurt.', '{winner}赢了，赶紧问对方疼不疼。')
/**
 * The second line has no gap, so filling in must also work for a line without `{loser}`.
 */
export const AFTERMATH: Pair[] = [
  say('{loser} was just about to win.', '{loser}表示自己马上就要赢了。'),
  say('Both will take the stairs slowly tomorrow.', '明天两位下楼都得扶着墙。'),
]

/** The guest says the first line. */
export const TABLE_TALKS: Pair[][] = [
  [
    say('Are you going to eat that?', '那个你还吃吗？'),
    say("I'm holding it.", '我正夹着呢。'),
    say('That is not what I asked.', '我问的不是这个。'),
    say('Half. And you get the small half.', '分你一半，小的那半。'),
  ],
  [
    say('A toast! To whoever invented noodles.', '干杯！敬发明面条的人。'),
    say('And to whoever first dared to eat a crab.', '也敬第一个吃螃蟹的人。'),
    say('That was hunger, not courage.', '那不叫勇敢，那叫饿。'),
  ],
]

/** The guest says the first line. */
export const TEA_TALKS: Pair[][] = [
  [
    say("I can't stay long.", '我坐不了多久。'),
    say('You said that last time.', '你上回也这么说。'),
    say('And how long did I stay?', '那我上回坐了多久？'),
    say('Until the biscuits ran out.', '坐到饼干吃完。'),
    say('How many are there today?', '今天有几块？'),
    say('Twenty-four.', '二十四块。'),
    say("Then I'll take my coat off.", '那我把外套脱了。'),
    say('The cat is already on it.', '猫已经趴上去了。'),
  ],
]

export const LYRICS: Pair[] = [
  say('♪ Two bags and a key, and a street I never knew', '♪ 两个包，一把钥匙，一条陌生的街'),
  say('♪ The bus was late, and so was I, and so were you', '♪ 车来晚了，我来晚了，你也是'),
  say('♪ La la, something, something, home', '♪ 啦啦啦，什么什么，家'),
]

/**
 * Keyed by the name of the job. The type accepts any string as a key, so the compiler doesn't
 * notice a job that has no line here. `{name}` appears in the lines for `sow` and `harvest`.
 */
export const FARM_JOBS: Record<string, Pair> = {
  till: say('Dug over, two rows.', '翻了两垄地。'),
  sow: say('{name} puts the seeds to bed.', '{name}把种子哄睡了。'),
  water: say('Watered, and the boots too.', '水浇好了，靴子也浇了。'),
  weed: say('The weeds are shown the gate.', '杂草被请出了门。'),
  fertilize: say('The pigs contribute. The plants are grateful.', '猪出了力，苗领了情。'),
  pest_control: say('Eleven snails are given notice.', '十一只蜗牛收到了搬迁通知。'),
  harvest: say('{name} harvests, and tastes one for safety.', '{name}收了一筐，顺便尝了一个，安全起见。'),
  clear_dead_crop: say('The old stalks retire to the compost.', '枯秧子光荣退休，进了堆肥。'),
}

export const SLAUGHTER = say(
  'The hard part of farming. {name} says thank you first, and means it.',
  '这是农活里最难的一件。{name}先认认真真道了声谢。',
)
