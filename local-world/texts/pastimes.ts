/** What residents do all day: where, in which pose, for how long, and how their story tells it. */
import type { PlainAction } from '@/game/core/playback/records'
import type { BubbleEmote } from '@/game/sprites/animations'
import { GARDEN, ICE_CREAM, MARKET, PARK, RESTAURANT, SHOPPING_STREET, STREET } from '../life/places'
import { say, type Pair } from '../words'

/**
 * One thing to do, as plain data without any behaviour. The fields fall into three groups. `at`,
 * `can`, `orElse`, `by` and `body` settle where it happens and how it looks. `minutes`, `weekday`,
 * `every`, `dry`, `price` and `quiet` set its limits. The lines tell it in order: `why` before it,
 * `start`, perhaps `along`, then `end`. The groups lean on each other: the lines of `stroll` speak
 * of a bench because its `by` looks for one, so a change to the place or the pose means reading
 * the lines again.
 */
export interface Pastime {
  /**
   * A heading, with a capital and no full stop: "Dinner at home". It has to make sense by itself,
   * without a name or a verb before it, and it holds no braces, so it can be shown before any of
   * the `words` are chosen.
   */
  title: Pair
  now: Pair // while it lasts
  /**
   * Many pastimes share one, so it can't tell them apart. Reading, writing a letter and sitting in
   * the park are all `RestActivity`, and six different meals and treats are `EatFoodActivity`. Use
   * the key in `PASTIMES` where the very pastime matters. Because this is a plain string, the
   * compiler lets a misspelt class pass.
   */
  type: string // class of activity; the client draws its badge
  subkind?: string
  /**
   * 'home' and 'work' depend on who is asking: each resident has its own, so the same entry leads
   * two of them to different doors. Anything else is the id of one place that all share, taken
   * from the constants of `life/places`. The odd `string & {}` accepts any string but keeps the
   * two words apart in the type, so that an editor still suggests them. With a plain `string` they
   * would be swallowed. The price is that a misspelt 'home' compiles as a place id.
   */
  at: 'home' | 'work' | (string & {}) // or a place id
  /**
   * Says what the spot must offer, while `body` says what the resident does there, and the two
   * often differ. `read` needs a spot for 'rest' and then sits. `laundry` needs one for 'wash' but
   * works at it. `plants` takes 'stand' and just idles. When a pastime is changed, check both: a
   * new `body` alone leaves the resident at the kind of spot that the old one needed.
   */
  can: string // what a pose of the map must be good for; `stand` needs none
  /**
   * A second choice for `can`, of the same kind. `packedLunch` has it because 'work' is a
   * different place from job to job, and not each of them has somewhere to eat. Where 'eat' finds
   * nothing, a place at the sewing will do. Only the spot changes: `body` is still 'eat', and the
   * lines still tell of lunch, so they must not describe the seat too closely.
   */
  orElse?: string // where no pose is good for that
  /**
   * A preference and not a condition, so a home without a match can still host the pastime. The
   * anchors matter. `/^chair/` for letters and jigsaws takes "chair" but not "armchair", while the
   * `chair` in `/sofa|chair/` for tidying takes both. `/\bbed$/` takes "bed" and "double bed", but
   * not "bedside table", which has more letters after "bed". The patterns have no `i` flag, so
   * names with a capital would not fit.
   */
  by?: RegExp // the names of the spots that suit it best
  /**
   * Comes in three forms that have to be told apart before use. A plain action is a bare word,
   * such as 'sit', 'idle', 'wash' or 'sleep'. 'eat' is a bare word too, but is listed apart from
   * those. Work is an object that names its kind, such as 'cleaning', 'chef' or 'washing'. Test
   * for the object first, then for 'eat', and what remains is a plain action. 'wash' and `{ work:
   * 'washing' }` are not the same: the first is for washing up in the morning, the second for
   * laundry.
   */
  body: PlainAction | 'eat' | { work: string }
  /**
   * The smaller number comes first, and the compiler doesn't check that: `[40, 25]` would pass.
   * The range runs from 8 minutes, the least for `wash`, to 110, the most for `forest`. Only
   * `sleep` goes without, since a night ends when its hours do and not after a count. Code that
   * reads this has to handle undefined, or the night has no length.
   */
  minutes?: [least: number, most: number] // without: as long as its hours last
  /**
   * Counting from Monday, 5 is Saturday, which is what the lines of `lanterns` say, so a new
   * number there means new lines as well. JavaScript's own `getDay()` starts at Sunday and calls
   * Saturday 6. To compare, shift it with `(day + 6) % 7`: 6 becomes 12, and 12 % 7 is 5. Monday
   * is a real 0, so ask whether the field is undefined, not whether it is truthy. Left out, any
   * day will do.
   */
  weekday?: number // only then; Monday is 0
  /**
   * The values here are chosen against the day. With 20, something done at ten in the morning
   * tempts again at six the next morning, so it can come back daily, but hardly twice in one day.
   * With 40, ten in the morning leads to two at night on the second day after, so one day is
   * skipped, as suits baking, laundry and letters. The usual 6 lets the phone or the window return
   * on the same day. Leave it out only where a repeat by evening reads well.
   */
  every?: number // hours until it tempts again; 6 unless given
  /**
   * The keys are the names in braces: `dish` fills {dish} in the lines of the same pastime.
   * Holding on to one choice keeps the story straight. If `groceries` picks "eggs, leeks and
   * rice", the thought before is "Just eggs, leeks and rice" and the end carries home the same. A
   * fresh choice for each line would swap the shopping on the way. The compiler doesn't match
   * braces with keys, so a new brace needs its list here. {name} is the resident and never has
   * one.
   */
  words?: Record<string, Pair[]> // one of each is chosen and stays the same in all its lines
  why: Pair[] // thought by the resident
  /**
   * From here on a narrator speaks, in the third person and mostly in the present, and {name} is
   * welcome. It is not required: "Cloth, bucket, determination." works without. Each line has to
   * make sense alone, with whichever thought came before. Lines may lean on the setting, so "finds
   * a bench" is true only as long as `at` and `by` lead to one.
   */
  start: Pair[]
  /**
   * Told in the middle, and left out where there is hardly a middle: the pastimes without it, such
   * as `wash`, `groceries` and `plants`, last at most 25 minutes. `sleep` has four lines, more
   * than the others, for the longest stretch of the day. Code that reads this must accept
   * undefined. A line here can't count on being told, so nothing that the end needs should be
   * mentioned only here.
   */
  along?: Pair[]
  /**
   * Closes the story, and is required like `why` and `start`, so each pastime has a beginning and
   * an end even when nothing is told between. It uses the same chosen words: the {cake} that was
   * thought of is the one that comes out "a little dark, quite wonderful". Several lines lead back
   * to the day, as "That'll do until dinner." does, so check them if a pastime moves to other
   * hours.
   */
  end: Pair[]
  /**
   * The type comes from the sprites, so the names are checked against the emotes that the game
   * knows, unlike the free strings of `type` and `can`. The import is for types only and brings no
   * sprite code along when the program runs. Left out, as for `read` or `dinner`, there is simply
   * no emote from this table.
   */
  icon?: BubbleEmote // an emote over the head
  /**
   * Can only be `true` or left out, so writing `false` is an error and a truthy test is enough. It
   * marks what happens under the open sky: the park, the street bench, drawing outside, Lantern
   * Row, the forest and the lanterns. It adds to the other limits. For `lanterns` it meets
   * `weekday`, so a Saturday with rain from morning to night has no lantern evening, and the next
   * chance is a week later.
   */
  dry?: true // not in the rain
  /**
   * Set for `wash`, `read`, `letter` and `sleep`, where a chat would contradict what the lines
   * tell. It concerns talk only and says nothing about the emote: `sleep` is quiet and shows its
   * 'zzz' all the same. Like `dry`, it is `true` or absent. `phone` and `tv` go without it, so
   * residents can be spoken to during those.
   */
  quiet?: true // nobody is spoken to meanwhile
  /**
   * A range, smaller number first, like `minutes`. To be sure that a resident can pay, compare its
   * purse with the second number: 30 covers any lunch at 14 to 26, but not any dinner out at 18 to
   * 32. Meals at home have no price of their own, and food for the kitchen is paid for under
   * `groceries`. Left out means that there is nothing to pay, so treat undefined as free and not
   * as unknown.
   */
  price?: [least: number, most: number]
  /**
   * Counted by the hour, while `minutes` counts minutes, so a length has to be divided by 60
   * before the two are multiplied: 90 minutes at a wage of 10 make 15.
   */
  wage?: number // an hour
}

/**
 * One list for `lunch`, `dinner` and `dinnerOut`, so that home and the Blue Bowl cook the same
 * things. All three hold this very array, not copies: a dish added here turns up in each, and
 * changing the array while the program runs would change all of them. A dish has to fit after
 * "orders", "makes", "smells of" and "everything for", so it starts small and has no full stop.
 * Breakfast and the packed lunch keep lists of their own, as their food is of another kind.
 */
const DISHES = [
  say('noodle soup with an egg', '鸡蛋汤面'),
  say('fried rice with peas', '豌豆炒饭'),
  say('dumplings, twelve of them', '十二个饺子'),
  say('tomato stew', '番茄炖菜'),
  say('mushrooms on toast', '蘑菇烤面包'),
  say('leek pancakes', '韭菜饼'),
  say('baked fish with lemon', '柠檬烤鱼'),
  say('pumpkin curry', '南瓜咖喱'),
]

/**
 * `satisfies` checks each entry against `Pastime` but keeps the exact keys, so a misspelt
 * `PASTIMES.brekfast` fails to compile, which a plain `Record<string, Pastime>` annotation would
 * let through. The exact types have a catch: an entry is known only by the fields it has, so
 * `PASTIMES.wash.along` is an error rather than undefined. Code that goes through all of them
 * should read each as a `Pastime` first. Keys are how a pastime is told from others of the same
 * `type`, so renaming one reaches all code that uses it.
 */
export const PASTIMES = {
  unpack: {
    title: say('The new flat', '新家'),
    now: say('unpacking', '正在拆箱子'),
    type: 'CleaningActivity',
    at: 'home',
    can: 'stand',
    by: /sofa|armchair/,
    body: { work: 'cleaning' },
    minutes: [25, 40],
    why: [say('First the key, then the kettle, then everything else.', '先开门，再找水壶，其他的慢慢来。')],
    start: [say('{name} opens every door, including the oven.', '{name}把每扇门都打开看看，连烤箱也没放过。')],
    along: [
      say('A cake stands in the hall. "Welcome, from number three."', '门口放着块蛋糕：“欢迎，三号敬上。”'),
      say('{name} tries the bed, the chair and the echo.', '{name}试了试床、椅子和回声。'),
    ],
    end: [
      say(
        'One box is empty, and the kettle sings. It begins to look like home.',
        '空了一个箱子，水壶响了，开始有家的样子了。',
      ),
    ],
    icon: 'box',
  },
  wash: {
    title: say('Getting ready', '洗漱'),
    now: say('washing up', '正在洗漱'),
    type: 'WashUpActivity',
    at: 'home',
    can: 'wash',
    by: /washbasin/,
    body: 'wash',
    minutes: [8, 14],
    why: [
      say('Cold water first. Then I can think.', '先用冷水洗把脸，脑子才转得动。'),
      say('My hair has plans of its own today.', '今天的头发很有主见。'),
      say('Teeth, face, clean shirt. In that order.', '刷牙、洗脸、换衬衫，一样一样来。'),
      say('Up. The bed will still be there tonight.', '起来吧，床晚上还在。'),
    ],
    start: [
      say('{name} waits for the tap to run warm.', '{name}等着水龙头出热水。'),
      say('{name} hums and looks for the towel.', '{name}哼着歌找毛巾。'),
      say('{name} yawns at the mirror.', '{name}对着镜子打了个哈欠。'),
    ],
    end: [
      say('Clean, combed, almost awake.', '收拾干净了，差不多醒了。'),
      say('The mirror approves.', '镜子表示满意。'),
      say('{name} hangs the towel up to dry.', '{name}把毛巾晾好。'),
    ],
    icon: 'droplet',
    quiet: true,
  },
  breakfast: {
    title: say('Breakfast', '早饭'),
    now: say('having breakfast', '正在吃早饭'),
    type: 'EatFoodActivity',
    at: 'home',
    can: 'eat',
    body: 'eat',
    minutes: [15, 25],
    words: {
      dish: [
        say('two eggs on toast', '吐司配煎蛋'),
        say('rice porridge with pickles', '白粥和小咸菜'),
        say('toast with too much butter', '抹了厚厚黄油的吐司'),
        say('oats with a cut apple', '燕麦和切好的苹果'),
        say('steamed buns', '热腾腾的包子'),
        say('a leftover slice of pie', '昨天剩的一块派'),
      ],
    },
    why: [
      say('I never decide anything before breakfast.', '没吃早饭之前，什么都不决定。'),
      say("I smell {dish}. That's the plan, then.", '闻到{dish}的香味了，就吃这个。'),
      say('My stomach woke up before I did.', '肚子比我先醒。'),
    ],
    start: [
      say('{name} sits down to {dish}.', '{name}坐下来吃{dish}。'),
      say('{dish} today. {name} eats by the window.', '今天吃{dish}。{name}坐在窗边吃。'),
    ],
    end: [
      say('Nothing is left but crumbs.', '只剩下一点碎屑。'),
      say('{name} rinses the plate right away, for once.', '{name}难得马上把盘子洗了。'),
      say('One more sip of tea, then the day can start.', '再喝一口茶，一天就可以开始了。'),
    ],
  },
  lunch: {
    title: say('Lunch at the Blue Bowl', '在蓝碗吃午饭'),
    now: say('having lunch', '正在吃午饭'),
    type: 'EatFoodActivity',
    at: RESTAURANT,
    can: 'eat',
    body: 'eat',
    minutes: [25, 40],
    words: { dish: DISHES },
    why: [
      say('Somebody else should cook today.', '今天让别人做饭吧。'),
      say("It's noon, and the Blue Bowl is close.", '中午了，蓝碗又这么近。'),
      say('I heard they have {dish}.', '听说今天有{dish}。'),
    ],
    start: [
      say('{name} orders {dish}.', '{name}点了{dish}。'),
      say('The bowl is hot. {name} blows on it and waits.', '碗很烫，{name}吹了吹，慢慢等。'),
    ],
    along: [
      say('{name} finds the best bite and keeps it for last.', '{name}把最好的一口留到最后。'),
      say('Somebody laughs in the kitchen.', '厨房里有人笑出了声。'),
      say('{name} burns the tongue and pretends nothing happened.', '{name}烫了舌头，装作没事。'),
    ],
    end: [
      say('{name} tips the bowl to get the last of it.', '{name}端起碗，喝得一滴不剩。'),
      say('Full and a little sleepy.', '吃饱了，有点犯困。'),
    ],
    price: [14, 26],
  },
  packedLunch: {
    title: say('A quick lunch', '简单吃点午饭'),
    now: say('eating a packed lunch', '正在吃自带的午饭'),
    type: 'EatFoodActivity',
    at: 'work',
    can: 'eat',
    orElse: 'sew',
    body: 'eat',
    minutes: [15, 25],
    words: {
      dish: [
        say('a cheese sandwich', '芝士三明治'),
        say('rice balls', '饭团'),
        say("last night's dinner", '昨晚的剩菜'),
        say('bread and half a cucumber', '面包和半根黄瓜'),
      ],
    },
    why: [
      say('Ten quiet minutes and {dish}.', '清静十分钟，吃{dish}。'),
      say("If I don't eat now, I'll forget to.", '现在不吃，待会儿就忘了。'),
    ],
    start: [
      say('{name} unpacks {dish}.', '{name}打开{dish}。'),
      say('The box holds {dish}. {name} acts surprised.', '盒子里是{dish}，{name}装作很惊喜。'),
    ],
    end: [
      say('Back to it, with crumbs on the sleeve.', '袖子上还沾着碎屑，继续干活。'),
      say("That'll do until dinner.", '能撑到晚饭了。'),
    ],
  },
  dinner: {
    title: say('Dinner at home', '在家吃晚饭'),
    now: say('having dinner', '正在吃晚饭'),
    type: 'EatFoodActivity',
    at: 'home',
    can: 'eat',
    body: 'eat',
    minutes: [30, 45],
    words: { dish: DISHES },
    why: [
      say('I have everything for {dish}. Nearly everything.', '做{dish}的材料都有，差不多都有。'),
      say('A warm plate and my own chair.', '一盘热菜，坐自己的椅子。'),
      say('I promised myself to cook tonight.', '说好了今晚自己做饭。'),
    ],
    start: [
      say('{name} makes {dish} and sets the table properly.', '{name}做了{dish}，还认真摆好了桌子。'),
      say('The kitchen smells of {dish}.', '厨房里都是{dish}的香味。'),
    ],
    along: [
      say('{name} reads the back of the salt packet while eating.', '{name}边吃边看盐袋背面的字。'),
      say('The radio plays something slow. {name} chews along.', '收音机放着慢歌，{name}跟着节奏嚼。'),
      say('{name} adds pepper, sneezes, adds more.', '{name}撒了胡椒，打个喷嚏，又撒了点。'),
    ],
    end: [
      say('The pan can soak until tomorrow.', '锅先泡着，明天再洗。'),
      say("{name} packs what's left for lunch.", '{name}把剩下的装好，当明天的午饭。'),
      say('That was worth the dishes.', '洗这些碗也值了。'),
    ],
  },
  dinnerOut: {
    title: say('Dinner at the Blue Bowl', '在蓝碗吃晚饭'),
    now: say('having dinner out', '正在外面吃晚饭'),
    type: 'EatFoodActivity',
    at: RESTAURANT,
    can: 'eat',
    body: 'eat',
    minutes: [35, 55],
    words: { dish: DISHES },
    why: [
      say("I don't want to hear my own fridge tonight.", '今晚不想只听自家冰箱的嗡嗡声。'),
      say('There will be company, and {dish}.', '那儿有人作伴，还有{dish}。'),
      say("It's been a long day. I'll let them cook.", '今天够长了，让他们做饭吧。'),
    ],
    start: [
      say('{name} finds a table by the window and orders {dish}.', '{name}找了个靠窗的位置，点了{dish}。'),
      say('{dish} is on the board, underlined twice. {name} obeys.', '黑板上写着{dish}，还画了两道线，{name}照办。'),
      say('{name} says "the usual" and gets {dish}.', '{name}说“老样子”，端上来的是{dish}。'),
    ],
    along: [
      say('The lamps go on over the tables.', '桌上的灯一盏盏亮了。'),
      say('{name} trades a spoonful with the next table.', '{name}和邻桌换了一勺尝尝。'),
    ],
    end: [
      say('{name} leaves a coin and a clean bowl.', '{name}留下一枚硬币和一只空碗。'),
      say('The walk home will do the rest.', '走回家正好消食。'),
    ],
    price: [18, 32],
  },
  groceries: {
    title: say('Groceries', '买菜'),
    now: say('shopping for groceries', '正在买菜'),
    type: 'ActionDurationActivity',
    at: MARKET,
    can: 'shop',
    by: /shelf|greens|fruit|cold/,
    body: 'idle',
    minutes: [10, 18],
    every: 20,
    words: {
      goods: [
        say('eggs, leeks and rice', '鸡蛋、韭菜和米'),
        say('tomatoes, bread and tea', '番茄、面包和茶叶'),
        say('noodles, mushrooms and lemons', '面条、蘑菇和柠檬'),
        say('soap, apples and more apples', '肥皂、苹果，还有苹果'),
      ],
    },
    why: [
      say('The fridge holds one lemon and a light.', '冰箱里只剩一个柠檬和一盏灯。'),
      say("I made a list. It's on the kitchen table, of course.", '列了清单，当然，忘在餐桌上了。'),
      say('Just {goods}. Nothing else. Really.', '只买{goods}，别的都不买，真的。'),
    ],
    start: [
      say('{name} takes a basket and starts with the fruit.', '{name}拿了个篮子，先看水果。'),
      say('{name} walks past the sweets. Twice.', '{name}从糖果前走过，走过了两次。'),
      say('The basket squeaks. {name} squeaks back.', '篮子吱呀一声，{name}也学了一声。'),
    ],
    end: [
      say('{name} carries home {goods}.', '{name}拎着{goods}回家。'),
      say('The bag holds {goods}. It will hold, probably.', '袋子里装着{goods}，应该不会破吧。'),
    ],
    icon: 'coin',
    price: [16, 34],
  },
  stroll: {
    title: say('A walk in the park', '去公园走走'),
    now: say('sitting in the park', '正坐在公园里'),
    type: 'RestActivity',
    at: GARDEN,
    can: 'rest',
    by: /bench/,
    body: 'sit',
    minutes: [25, 50],
    why: [
      say('The air is too good to stay in.', '外面空气这么好，不该待在屋里。'),
      say('My legs want out, and so do I.', '腿想出门，我也想。'),
      say('The bench under the willow is usually free now.', '柳树下那张长椅这会儿通常没人。'),
    ],
    start: [
      say('{name} finds a bench and stretches out both legs.', '{name}找了张长椅，把腿伸直。'),
      say('{name} sits down and watches the leaves.', '{name}坐下来看树叶。'),
    ],
    along: [
      say('A sparrow comes close, thinks again, and leaves.', '一只麻雀凑过来，想了想，又飞走了。'),
      say('{name} counts the windows across the street.', '{name}数着对面楼的窗户。'),
      say('Two children argue about a stick. The stick wins.', '两个小孩为一根树枝争起来，树枝赢了。'),
    ],
    end: [
      say('{name} gets up before the bench gets cold.', '{name}趁长椅还没凉，站了起来。'),
      say('Nothing happened, and it was lovely.', '什么也没发生，真好。'),
    ],
    icon: 'note',
    dry: true,
  },
  bench: {
    title: say('On the bench outside', '在街边坐坐'),
    now: say('watching the street', '正在看街上的人来人往'),
    type: 'RestActivity',
    at: STREET,
    can: 'rest',
    by: /^bench/,
    body: 'sit',
    minutes: [15, 30],
    why: [
      say("I'll sit outside. Somebody always comes by.", '去外面坐坐，总会有人路过。'),
      say('Five minutes of doing nothing, in public.', '当众发五分钟的呆。'),
      say('My feet vote for the bench.', '我的脚投票给长椅。'),
    ],
    start: [
      say('{name} takes the bench by the lamp.', '{name}在路灯旁的长椅坐下。'),
      say('{name} sits down next to a forgotten newspaper.', '{name}在一张没人要的报纸旁坐下。'),
      say('The bench creaks hello. {name} sits.', '长椅吱呀一声，像在打招呼，{name}坐下了。'),
    ],
    along: [
      say('A bicycle rings twice at nobody.', '一辆自行车对着空气按了两下铃。'),
      say('{name} nods to somebody, then wonders who it was.', '{name}冲人点点头，然后想那是谁来着。'),
    ],
    end: [
      say('{name} has seen everybody worth seeing.', '该看的人，{name}都看到了。'),
      say('{name} gives the seat to a man with two bags.', '{name}把位子让给了拎着两个袋子的人。'),
      say('Enough street for now.', '街景看够了。'),
    ],
    dry: true,
  },
  read: {
    title: say('An hour with a book', '看会儿书'),
    now: say('reading', '正在看书'),
    type: 'RestActivity',
    at: 'home',
    can: 'rest',
    by: /armchair|sofa/,
    body: 'sit',
    minutes: [35, 60],
    words: {
      book: [
        say('the book about lighthouses', '那本讲灯塔的书'),
        say('a detective story from the market shelf', '从超市书架上买的侦探小说'),
        say('an old travel diary', '一本旧游记'),
        say('the old cookbook', '那本旧菜谱'),
      ],
    },
    why: [
      say('I stopped at the worst place yesterday.', '昨天偏偏停在最要紧的地方。'),
      say('One chapter. I always say one chapter.', '就看一章。每次都说就一章。'),
      say('People in books are having a harder day than I am.', '书里的人今天过得比我难。'),
      say('Today I finish {book}. Or start it again.', '今天要把{book}看完，或者从头再看。'),
    ],
    start: [
      say('{name} opens {book} and pulls up a blanket.', '{name}翻开{book}，盖上毯子。'),
      say('{name} finds the page by the biscuit crumbs.', '{name}凭着饼干屑找到上次那页。'),
      say('{book}, a cushion, and no shoes.', '{book}，一个靠垫，鞋也脱了。'),
    ],
    along: [
      say('{name} turns back a page to be sure.', '{name}又翻回去一页，确认一下。'),
      say("It's so quiet that the clock sounds close.", '静得连钟声都很近。'),
    ],
    end: [
      say('{name} marks the page with a shop receipt.', '{name}用购物小票当书签。'),
      say('Only one more chapter. That was an hour ago.', '“只看一章”，那是一小时前的事了。'),
      say('{name} closes the book and stays in it a little longer.', '{name}合上书，人还在书里待了一会儿。'),
    ],
    quiet: true,
  },
  tidy: {
    title: say('Tidying up', '收拾屋子'),
    now: say('tidying up', '正在收拾屋子'),
    type: 'CleaningActivity',
    at: 'home',
    can: 'stand',
    by: /sofa|chair/,
    body: { work: 'cleaning' },
    minutes: [20, 35],
    every: 20,
    why: [
      say("I can't find the table under all this.", '东西堆得桌子都看不见了。'),
      say('If I start with the cups, the rest will follow.', '先从杯子开始，其他的就顺了。'),
      say('Somebody might come by. Somebody always might.', '说不定有人来串门，总是说不定的。'),
      say('The floor and I should see each other again.', '该和地板重新见个面了。'),
    ],
    start: [
      say('{name} rolls up both sleeves and opens the windows.', '{name}卷起袖子，把窗户都打开。'),
      say('{name} begins with the corner that everybody can see.', '{name}先从谁都看得见的那个角落下手。'),
      say('Cloth, bucket, determination.', '抹布、水桶、决心，都齐了。'),
    ],
    along: [
      say('{name} finds a button, a coin and an old letter.', '{name}找到一颗纽扣、一枚硬币和一封旧信。'),
      say('The broom meets a sock nobody missed.', '扫帚扫出一只没人惦记的袜子。'),
    ],
    end: [
      say('The room looks bigger. {name} looks proud.', '屋子显大了，{name}很得意。'),
      say('Good enough for visitors who sit down quickly.', '客人一进门就坐下的话，够干净了。'),
      say('{name} moves the last pile to another room. Done.', '{name}把最后一堆挪到别处，完事。'),
    ],
  },
  phone: {
    title: say('A little time on the phone', '玩会儿手机'),
    now: say('looking at the phone', '正在看手机'),
    type: 'RestActivity',
    at: 'home',
    can: 'rest',
    by: /sofa|armchair/,
    body: 'sit',
    minutes: [12, 22],
    why: [
      say("I'll just look at one thing.", '就看一眼。'),
      say('Maybe somebody wrote.', '说不定有人发消息了。'),
      say("I'd like to know how the rest of the world is.", '想看看外面的世界怎么样了。'),
      say('My thumb has been waiting all day.', '拇指等了一整天了。'),
    ],
    start: [
      say('{name} sinks into the seat and scrolls.', '{name}窝在座位里刷手机。'),
      say('One message, forty pictures of a sandwich.', '一条消息，四十张三明治的照片。'),
      say('{name} looks up the weather and ends up at penguins.', '{name}本来查天气，最后看起了企鹅。'),
    ],
    along: [say('{name} laughs at a picture of a dog in a hat.', '{name}看到一张戴帽子的狗，笑了。')],
    end: [
      say('{name} puts the phone face down. Enough.', '{name}把手机扣在桌上，够了。'),
      say('Where did that half hour go?', '这半小时跑哪儿去了？'),
      say('{name} writes "haha" without laughing, then laughs.', '{name}面无表情地打了“哈哈”，然后真笑了。'),
    ],
    icon: 'ellipsis',
  },
  window: {
    title: say('At the window', '在窗边'),
    now: say('looking out of the window', '正望着窗外'),
    type: 'RestActivity',
    at: 'home',
    can: 'rest',
    by: /armchair/,
    body: 'sit',
    minutes: [10, 20],
    why: [
      say('Tea first. Ideas later.', '先喝茶，主意待会儿再说。'),
      say("I'll let the day come to me.", '让日子自己过来找我吧。'),
      say('I sit best when nobody needs me.', '没人找我的时候，我坐得最舒服。'),
      say('The yard is better than most films.', '院子比大多数电影都好看。'),
    ],
    start: [
      say('{name} makes tea and watches the courtyard.', '{name}泡了茶，看着院子。'),
      say('{name} moves the chair two steps closer to the glass.', '{name}把椅子往窗边挪了两步。'),
      say('{name} breathes on the pane and draws a smile.', '{name}对着玻璃哈了口气，画了个笑脸。'),
    ],
    end: [
      say('The tea is cold. {name} drinks it anyway.', '茶凉了，{name}还是喝了。'),
      say('A cat crossed the yard. That was the news.', '一只猫穿过院子，这就是今天的新闻。'),
      say('Three neighbours waved. {name} waved back to four.', '三个邻居挥了手，{name}回了四次。'),
    ],
  },
  tv: {
    title: say('Something on television', '看电视'),
    now: say('watching television', '正在看电视'),
    type: 'WatchTVActivity',
    at: 'home',
    can: 'rest',
    by: /sofa/,
    body: 'sit',
    minutes: [30, 50],
    words: {
      show: [
        say('the baking contest', '烘焙大赛'),
        say('a film about a lighthouse', '一部讲灯塔的电影'),
        say('the quiz', '知识问答'),
        say('a programme about owls', '讲猫头鹰的节目'),
      ],
    },
    why: [
      say("I'll watch {show}, but only the beginning.", '看看{show}，就看个开头。'),
      say('My eyes want to be told a story.', '眼睛想听故事了。'),
    ],
    start: [
      say('{name} finds {show} and the good blanket.', '{name}找到{show}，还有那条好毯子。'),
      say('{name} turns the sound up for {show}.', '{name}把{show}的声音调大了点。'),
      say('They are showing {show}. The kettle can wait.', '正好在播{show}，水壶等会儿再说。'),
    ],
    along: [
      say('{name} knows the answer and says it too late.', '{name}知道答案，可惜说晚了。'),
      say('{name} talks to the television. It does not listen.', '{name}跟电视说话，电视不听。'),
    ],
    end: [
      say('It ended well, as {name} predicted.', '结局不错，跟{name}猜的一样。'),
      say('{name} missed the end and makes up a better one.', '{name}没看到结尾，自己编了个更好的。'),
      say('{name} slept through the middle. It all made sense anyway.', '{name}中间睡着了，反正也看懂了。'),
    ],
  },
  bake: {
    title: say('Baking', '烤点心'),
    now: say('baking', '正在烤点心'),
    type: 'CookingActivity',
    at: 'home',
    can: 'cook',
    by: /stove|island/,
    body: { work: 'chef' },
    minutes: [40, 60],
    every: 40,
    words: {
      cake: [say('a plum cake', '梅子蛋糕'), say('ginger biscuits', '姜饼'), say('a lopsided pie', '歪歪的派')],
    },
    why: [
      say('I have flour, and nobody to stop me.', '有面粉，又没人拦着。'),
      say('Everybody is nicer after {cake}.', '吃了{cake}，人人都会更和气。'),
      say('I bought butter by accident. Twice.', '不小心买了黄油，还买了两次。'),
    ],
    start: [
      say('{name} puts on music and gets flour everywhere.', '{name}放起音乐，弄得到处是面粉。'),
      say("The recipe says one hour. {name} says we'll see.", '菜谱说一小时，{name}说走着瞧。'),
      say('{name} beats the eggs as if they had asked for it.', '{name}使劲打着鸡蛋，好像是它们自找的。'),
    ],
    along: [
      say('{name} opens the oven too early. Twice.', '{name}太早打开烤箱，开了两次。'),
      say('{name} licks the spoon. Quality control.', '{name}舔了舔勺子，这叫质检。'),
    ],
    end: [
      say('{cake}: a little dark, quite wonderful.', '{cake}：颜色深了点，味道好极了。'),
      say('{name} puts half of it aside for the neighbours.', '{name}留了一半给邻居。'),
      say('The first slice breaks. It goes to the cook.', '第一块碎了，归厨师。'),
    ],
  },
  laundry: {
    title: say('Laundry', '洗衣服'),
    now: say('doing the laundry', '正在洗衣服'),
    type: 'HandWashActivity',
    at: 'home',
    can: 'wash',
    by: /washbasin|sink/,
    body: { work: 'washing' },
    minutes: [20, 35],
    every: 40,
    why: [
      say('My last clean shirt has a fish on it.', '最后一件干净衬衫上印着条鱼。'),
      say('The basket has grown a second storey.', '脏衣篮都堆出二楼了。'),
      say('Soap, water, and a song with many verses.', '肥皂、水，再来一首段落很多的歌。'),
    ],
    start: [
      say('{name} sorts the colours, more or less.', '{name}把衣服按颜色分开，大概分开。'),
      say('{name} checks every pocket and earns a coin.', '{name}把口袋都掏了一遍，赚到一枚硬币。'),
      say('Warm water, too much foam, no regrets.', '温水，泡沫太多，不后悔。'),
    ],
    along: [
      say('One sock is missing. It always begins like this.', '少了一只袜子，每次都这么开始。'),
      say('A red sock tries to get in with the whites. {name} is faster.', '一只红袜子想混进白衣服里，{name}手更快。'),
    ],
    end: [
      say('Everything hangs in a row, waving.', '衣服晾成一排，随风招手。'),
      say('The shirts drip in time.', '衬衫滴着水，还挺有节奏。'),
      say('{name} folds the towels into something almost square.', '{name}把毛巾叠得差不多是方的。'),
    ],
  },
  letter: {
    title: say('A letter', '写信'),
    now: say('writing a letter', '正在写信'),
    type: 'RestActivity',
    at: 'home',
    can: 'rest',
    by: /^chair/,
    body: 'sit',
    minutes: [25, 40],
    every: 40,
    words: {
      friend: [
        say('an old schoolfriend', '老同学'),
        say('my aunt', '姨妈'),
        say('a friend by the sea', '住在海边的朋友'),
      ],
    },
    why: [
      say("I've owed {friend} a letter since spring.", '从春天起就欠{friend}一封信。'),
      say('Some things should arrive slowly.', '有些话，就该慢慢地到。'),
      say('I found a stamp with a heron on it. It has to go somewhere.', '翻出一张印着苍鹭的邮票，总得寄出去。'),
      say('Today {friend} gets the long version.', '今天给{friend}讲个详细的。'),
    ],
    start: [
      say('{name} looks for paper that is not a shopping list.', '{name}找一张没写过购物清单的纸。'),
      say('"Dear…" {name} stops to think. Going well so far.', '“亲爱的……”{name}停下来想了想，开头还不错。'),
      say('{name} finds the good pen behind the bread.', '{name}在面包后面找到了那支好笔。'),
    ],
    along: [
      say('{name} draws the street in the margin.', '{name}在信纸边上画了这条街。'),
      say('{name} asks three questions and answers two of them.', '{name}问了三个问题，自己答了两个。'),
    ],
    end: [
      say('Two pages, one stain, one joke. Sealed.', '两页纸，一块污渍，一个笑话，封好了。'),
      say('{name} reads it once more and adds a line about the weather.', '{name}又读了一遍，补了一句天气。'),
      say('{name} licks the envelope and pulls a face.', '{name}舔了舔信封，做了个鬼脸。'),
    ],
    quiet: true,
  },
  plants: {
    title: say('Green neighbours', '浇花'),
    now: say('watering the plants', '正在浇花'),
    type: 'ActionDurationActivity',
    at: 'home',
    can: 'stand',
    by: /armchair/,
    body: 'idle',
    minutes: [10, 18],
    every: 20,
    why: [
      say('The fern has been looking at me.', '那盆蕨一直盯着我看。'),
      say('If I forget the basil again, it will write a letter.', '再忘了浇罗勒，它就该写信投诉了。'),
      say("Somebody here is thirsty, and it isn't me.", '家里有谁渴了，不是我。'),
    ],
    start: [
      say('{name} fills a jug and begins with the smallest.', '{name}装了一壶水，先浇最小的那盆。'),
      say('{name} turns every pot a little towards the window.', '{name}把每盆花都往窗边转了转。'),
    ],
    end: [
      say('One new leaf! {name} tells the others.', '长了片新叶子！{name}告诉了其他几盆。'),
      say('The saucers are full, and so is one sleeve.', '托盘满了，一只袖子也湿了。'),
    ],
    icon: 'droplet',
  },
  puzzle: {
    title: say('The big jigsaw', '拼图'),
    now: say('doing a jigsaw', '正在拼图'),
    type: 'RestActivity',
    at: 'home',
    can: 'rest',
    by: /^chair/,
    body: 'sit',
    minutes: [30, 50],
    every: 20,
    why: [
      say('A thousand pieces, and nine hundred are sky.', '一千块，九百块是天空。'),
      say('I only want to find the lighthouse.', '我就想把灯塔拼出来。'),
      say('My head wants something with edges.', '脑子想找点有边的东西。'),
    ],
    start: [
      say('{name} looks for the four corners and finds three.', '{name}先找四个角，找到了三个。'),
      say('{name} tips out the box and sighs happily.', '{name}把盒子倒空，幸福地叹了口气。'),
    ],
    along: [
      say('A piece fits where it should not. {name} looks away.', '有一块拼进了不该去的地方，{name}装作没看见。'),
      say('The missing corner was under the cup.', '少的那个角，原来在杯子底下。'),
    ],
    end: [
      say('Eleven pieces more. The sky is growing.', '又拼了十一块，天空大了一点。'),
      say('{name} covers it with a cloth, so that it can rest.', '{name}拿块布盖上，让拼图也歇歇。'),
    ],
  },
  sketch: {
    title: say('Drawing the street', '画街景'),
    now: say('drawing the street', '正在画街景'),
    type: 'RestActivity',
    at: STREET,
    can: 'rest',
    by: /^bench/,
    body: 'sit',
    minutes: [30, 50],
    every: 20,
    why: [
      say('That wall has a face. I should draw it.', '那面墙长得像张脸，得画下来。'),
      say('My pencil needs a walk.', '铅笔该出来遛遛了。'),
      say("If I don't draw the old tree, nobody will believe it.", '不把那棵老树画下来，没人会信。'),
    ],
    start: [
      say('{name} draws the lamp first, because it stands still.', '{name}先画路灯，因为它不动。'),
      say('{name} holds up a thumb and measures the street.', '{name}竖起拇指，量了量这条街。'),
    ],
    along: [
      say('Somebody looks at the page and says "Oh!" Kindly.', '有人看了一眼画，好心地说了声“哦！”'),
      say('The cat leaves. {name} draws the place where it was.', '猫走了，{name}画下了它待过的地方。'),
    ],
    end: [
      say('It looks like the street, if the street were dreaming.', '挺像这条街的，像它做梦时的样子。'),
      say('{name} signs in the corner, very small.', '{name}在角上签了个很小的名字。'),
    ],
    icon: 'note',
    dry: true,
  },
  iceCream: {
    title: say('Ice cream on Lantern Row', '去灯笼街吃冰淇淋'),
    now: say('eating ice cream', '正在吃冰淇淋'),
    type: 'EatFoodActivity',
    at: ICE_CREAM,
    can: 'eat',
    body: 'eat',
    minutes: [20, 35],
    words: {
      flavour: [
        say('pear and pepper', '梨子胡椒'),
        say('burnt sugar', '焦糖'),
        say('black sesame', '黑芝麻'),
        say('plain vanilla', '原味香草'),
        say('plum', '梅子'),
      ],
    },
    why: [
      say('It takes half the city to get there. Worth it.', '要穿过半座城，值得。'),
      say('They have {flavour} today. I have to know.', '今天有{flavour}味，一定要尝尝。'),
    ],
    start: [
      say('{name} orders {flavour}, two scoops.', '{name}要了两球{flavour}冰淇淋。'),
      say('{name} tries everything and takes {flavour}.', '{name}每种都尝了一点，最后要了{flavour}味。'),
    ],
    along: [say('It melts faster than {name} eats. A race.', '冰淇淋化得比{name}吃得快，像在赛跑。')],
    end: [
      say('{flavour}: yes. Again, some day.', '{flavour}：好吃，下次还来。'),
      say('{name} has a spot on the sleeve and no regrets.', '{name}袖子上沾了一点，毫不后悔。'),
    ],
    icon: 'heart',
    price: [8, 14],
  },
  windowShopping: {
    title: say('Along Lantern Row', '逛灯笼街'),
    now: say('looking at shop windows', '正在逛街'),
    type: 'ActionDurationActivity',
    at: SHOPPING_STREET,
    can: 'shop',
    body: 'idle',
    minutes: [25, 40],
    why: [
      say("I'm only going to look.", '我就看看，不买。'),
      say('Lantern Row is best when you need nothing.', '什么都不缺的时候，灯笼街最好逛。'),
      say('My shoes like those cobbles.', '我的鞋喜欢那儿的石板路。'),
    ],
    start: [
      say('{name} walks slowly from window to window.', '{name}一扇橱窗一扇橱窗慢慢看。'),
      say('{name} starts with the shop that sells only clocks.', '{name}从那家只卖钟的店看起。'),
      say('{name} waves at somebody in a window. It is a mannequin.', '{name}冲橱窗里的人挥手，是个模特。'),
    ],
    along: [
      say('A coat in the window costs three months of noodles.', '橱窗里那件大衣，抵得上三个月的面条。'),
      say('{name} tries on a hat. The hat wins.', '{name}试了顶帽子，帽子赢了。'),
    ],
    end: [
      say('{name} bought nothing and feels rich.', '{name}什么也没买，却觉得很富有。'),
      say('{name} knows the price of everything and carries nothing.', '什么价钱{name}都清楚，手里什么都没有。'),
      say('"One more window." That was four windows ago.', '“再看一扇就回”，这话是四扇之前说的。'),
    ],
    dry: true,
  },
  forest: {
    title: say('Out to the Forest Park', '去森林公园'),
    now: say('out in the Forest Park', '正在森林公园里'),
    type: 'RestActivity',
    at: PARK,
    can: 'rest',
    body: 'sit',
    minutes: [70, 110],
    why: [
      say("It's a free day, and the trees don't come to me.", '难得休息，树又不会自己来找我。'),
      say('I packed bread and a jumper. Go.', '面包和毛衣都带了，出发。'),
    ],
    start: [
      say('{name} follows the path until the city is quiet.', '{name}沿着小路走，直到听不见城里的声音。'),
      say('{name} picks the path with the most roots.', '{name}挑了树根最多的那条路。'),
    ],
    along: [
      say('{name} keeps a smooth stone.', '{name}捡了一块光滑的石头。'),
      say('Something moves in the ferns and stays a secret.', '蕨草丛里有东西动了动，没让人看见。'),
      say('The wind sounds like the sea up here.', '这里的风声像海。'),
    ],
    end: [
      say('{name} goes back with pine needles in both shoes.', '{name}两只鞋里都是松针，往回走。'),
      say('The city looks small and friendly from the hill.', '从山坡上看，城市又小又亲切。'),
    ],
    icon: 'note2',
    dry: true,
  },
  lanterns: {
    title: say('Lantern evening', '灯笼之夜'),
    now: say('at the lantern evening', '正在灯笼之夜'),
    type: 'RestActivity',
    at: GARDEN,
    can: 'rest',
    body: 'sit',
    minutes: [60, 90],
    weekday: 5,
    why: [
      say("It's Saturday. Everybody brings a lantern, so I will.", '周六了，大家都带灯笼，我也带一个。'),
      say('The whole street will be there, and cake.', '整条街的人都在，还有蛋糕。'),
    ],
    start: [
      say('{name} hangs a paper lantern between the trees.', '{name}在树间挂上一盏纸灯笼。'),
      say('{name} finds a place next to the cake.', '{name}在蛋糕旁边找了个位子。'),
    ],
    along: [
      say('Somebody starts a song. Half of them know the words.', '有人起了个头唱歌，一半人记得词。'),
      say('{name} is handed a slice of cake and a baby.', '有人塞给{name}一块蛋糕，又塞来一个婴儿。'),
      say('One lantern burns a little too well. Water, laughter.', '有盏灯笼烧得有点旺，泼水，大笑。'),
    ],
    end: [
      say('{name} carries a lantern home, still warm.', '{name}提着还温热的灯笼回家。'),
      say('The last lanterns nod. {name} nods back.', '最后几盏灯笼晃了晃，{name}也点点头。'),
    ],
    icon: 'heart',
    dry: true,
  },
  sleep: {
    title: say('Good night', '睡觉'),
    now: say('sleeping', '正在睡觉'),
    type: 'SleepActivity',
    at: 'home',
    can: 'sleep',
    by: /\bbed$/,
    body: 'sleep',
    why: [
      say("That's enough day for one day.", '今天的份量够了。'),
      say('The pillow has been calling for an hour.', '枕头已经喊了我一个小时了。'),
      say("I'll think about it tomorrow.", '明天再想吧。'),
    ],
    start: [
      say('{name} puts out the light.', '{name}关了灯。'),
      say('{name} turns the pillow to its cool side.', '{name}把枕头翻到凉的那面。'),
    ],
    along: [
      say('{name} dreams of a staircase that leads to the sea.', '{name}梦见一段通向大海的楼梯。'),
      say('{name} mumbles something about soup.', '{name}嘟囔着什么汤的事。'),
      say('Rain or a dream of rain.', '下雨了，或者是梦见下雨。'),
      say('{name} sleeps on, one foot out.', '{name}接着睡，一只脚露在外面。'),
    ],
    end: [
      say('{name} wakes a minute before the alarm.', '{name}比闹钟早醒了一分钟。'),
      say('Awake, though not yet convinced.', '醒了，但还不太情愿。'),
      say('{name} slept well and knows it.', '{name}睡了个好觉，自己也知道。'),
    ],
    icon: 'zzz',
    quiet: true,
  },
} satisfies Record<string, Pastime>
