/** Texts about a newcomer's first day. They depend on the player's choices, and must fit what newcomers own. */
import { say, type Pair } from '../../ground/words'

/** A newcomer's first thought, by its temperament. */
export const FIRST_THOUGHTS: Record<string, Pair> = {
  sunny: say('Look, the street is waving! No, that is washing.', '看，整条街都在招手！哦，是晾的衣服。'),
  calm: say(
    'There is the bench from the photograph. I could sit down first.',
    '照片里那张长椅就在那儿，可以先坐会儿。',
  ),
  restless: say('Bags down, shoes tied. Where does one begin?', '包放下，鞋带系好，从哪儿开始？'),
  tender: say(
    'Somebody has swept the steps. For me? For everybody, but still.',
    '有人扫过台阶。是为我吗？是为大家，可还是很好。',
  ),
  fiery: say(
    'Three hours late! I had a speech ready. Then I smelt the bread.',
    '晚了三个钟头！骂人的话都备好了，结果闻到了面包香。',
  ),
  stubborn: say('I said I would come, and here I am. With both bags.', '说了要来就来了，两个包都是自己拎的。'),
  anxious: say('Key, cat, papers, key. I have everything. Key?', '钥匙、猫、证件、钥匙。都带了。钥匙呢？'),
}
/**
 * This thought hints at no temperament, so it also suits a newcomer whose temperament has no entry
 * in `FIRST_THOUGHTS`, where the lookup yields undefined. Keep the two bags: the stubborn
 * newcomer's thought and several texts in `BAGS` count on them.
 */
export const FIRST_THOUGHT = say(
  'Two bags, one key, and a street I only know from a map.',
  '两个包，一把钥匙，一条只在地图上见过的街。',
)

/**
 * Both texts tell the same trip and have to agree. For the capital, `told` has the night train
 * stop on a bridge and somebody lend a rod, and `answer` has the newcomer fish out of the window.
 * Only `told` has to account for everything that the newcomer owns; `answer` may pick a detail or
 * two.
 */
interface Journey {
  /**
   * Written in the third person, with `{name}` and `{evening}` to fill in. The English needs an
   * `{evening}` that can follow "a" and take a plural s: "Friday" gives "a Friday at the Firefly"
   * on the coast and "the Fridays at the Firefly" for the capital. A word such as "tomorrow" would
   * fit neither.
   */
  told: Pair // for the newcomer's story
  /**
   * Written in the first person, without placeholders. The last sentence has no full stop in
   * either language, though the sentences before it do, so whatever shows the text has to close
   * it. New entries should keep that open end, or their punctuation will differ from the others.
   */
  answer: Pair // what the newcomer answers when its player asks about the journey
}

/** Journeys to the city, by background. Each explains why newcomers have two fish, a boot, some fans and a concert. */
export const JOURNEYS: Record<string, Journey> = {
  village: {
    told: say(
      'The milk van took {name} as far as the mill pond. With a borrowed rod and a song for the milkman it came to two fish, a boot, a few fans, and a {evening} at the Firefly.',
      '奶车把{name}捎到了磨坊的池塘边。借了根鱼竿，又给送奶的人唱了首歌：钓到两条鱼、一只靴子，多了几个歌迷，还谈成了{evening}在萤火虫的演出。',
    ),
    answer: say(
      'By milk van, then by bus. I paid the milkman with a song',
      '先搭奶车，再坐公交。车钱是给送奶人唱了首歌',
    ),
  },
  coast: {
    told: say(
      'The bus was late. At the ferry {name} borrowed a rod, and sang for the queue: two fish, a boot, a few fans, and a {evening} at the Firefly.',
      '车晚点了。{name}在渡口借了根鱼竿，还给排队的人唱了歌：钓到两条鱼、一只靴子，多了几个歌迷，还谈成了{evening}在萤火虫的演出。',
    ),
    answer: say(
      'By ferry, and late. I sang for the queue, and caught a boot',
      '坐渡船来的，还晚点。我给排队的人唱了歌，还钓到一只靴子',
    ),
  },
  capital: {
    told: say(
      'The night train stood on a bridge until somebody lent {name} a rod. Two fish, a boot and three songs later the whole carriage were fans, and one of them books the {evening}s at the Firefly.',
      '夜车在桥上停了半宿，有人借给{name}一根鱼竿。两条鱼、一只靴子、三首歌之后，整节车厢都成了歌迷，其中一位正好管萤火虫{evening}的演出。',
    ),
    answer: say(
      'By night train. It stood on a bridge for hours, so I fished out of the window',
      '坐夜车。车在桥上停了好几个钟头，我就从窗口钓鱼',
    ),
  },
  everywhere: {
    told: say(
      'Four buses, and a lake between the second and the third. {name} knows how to wait: two fish, a boot, a song for whoever stood there, and by the fourth bus a {evening} at the Firefly.',
      '换了四趟车，第二趟和第三趟之间有个湖。{name}最会等车：两条鱼、一只靴子，给一起等的人唱了首歌，上第四趟车时，{evening}在萤火虫的演出已经谈成了。',
    ),
    answer: say('Four buses. I know how to wait for buses', '换了四趟车。等车这事我在行'),
  },
}
/**
 * Unlike `FIRST_THOUGHT` and `USUAL_BAGS`, this is a key and not a text, so it has to be looked up
 * in `JOURNEYS`. The table accepts any string, so the compiler won't notice if the entry is
 * renamed and this is not.
 */
export const USUAL_JOURNEY = 'coast'

/** What is in a newcomer's bags, by its first hobby. */
export const BAGS: Record<string, Pair> = {
  cooking: say(
    'In the bags: rice, flour and four eggs, all of them whole. In the basket, complaining: {cat}.',
    '包里是大米、面粉和四个鸡蛋，一个没碎。篮子里一路抱怨的是{cat}。',
  ),
  reading: say(
    'One bag is books. The other is what the books left room for, and {cat} has the basket.',
    '一个包全是书，另一个包装书剩下的地方。{cat}独占一个篮子。',
  ),
  music: say(
    'In the bags: a notebook with {songs} songs, and whatever fitted round it. {cat} sings along, from the basket.',
    '包里有本写了 {songs} 首歌的本子，其他东西见缝插针。{cat}在篮子里跟着唱。',
  ),
  plants: say(
    'The plant had the window seat and went ahead. {cat} has the basket, and {name} carries the rest.',
    '盆栽坐的是靠窗的位子，已经先到了。{cat}坐篮子，其余的{name}自己拎。',
  ),
  walking: say(
    'In the bags: {garments} outfits, and a map that is worn through at the folds. {cat} would rather be carried.',
    '包里有 {garments} 套衣服，和一张折痕都磨破了的地图。{cat}宁愿被拎着走。',
  ),
  cats: say(
    "One bag is {name}'s. The other belongs to {cat}, and so does the basket.",
    '一个包是{name}的，另一个归{cat}，篮子也归它。',
  ),
  fishing: say(
    'In the bags: {garments} outfits, two fish on ice, and the boot, for luck. {cat} watches the ice.',
    '包里有 {garments} 套衣服、两条冰着的鱼，还有那只靴子，图个吉利。{cat}盯着冰块。',
  ),
  fitness: say(
    'Both bags are carried at arm’s length, for the exercise. {cat} is the third weight.',
    '两个包都是平举着拎的，就当锻炼。{cat}算第三个哑铃。',
  ),
  card_collecting: say(
    'In the bags: {cards} collectible cards, sorted twice, and clothes to keep them flat. {cat} sits on the rest.',
    '包里有 {cards} 张卡牌，理过两遍，衣服是用来压平它们的。剩下的归{cat}坐着。',
  ),
}
/**
 * This text names no hobby, so it fits where `BAGS` has no entry. It needs four values: 3
 * garments, 12 cards and 5 songs give "3 outfits, 12 collectible cards and a notebook with 5
 * songs", followed by the cat. The nouns are fixed plurals, so a count of 1 would read badly. The
 * texts in `BAGS` use fewer of these values, but those for plants and cats also need `{name}`.
 */
export const USUAL_BAGS = say(
  'In the bags: {garments} outfits, {cards} collectible cards and a notebook with {songs} songs. In the basket, complaining: {cat}.',
  '包里有 {garments} 套衣服、{cards} 张卡牌，还有一本写了 {songs} 首歌的本子。篮子里一路抱怨的是{cat}。',
)
