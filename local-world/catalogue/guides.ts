/** How each kind of play goes, as residents read it and their players may. */
import { say, type Pair } from '../words'

type Guide = [title: Pair, text: Pair]

const shop = (title: Pair, { en, zh }: Pair): Guide => [
  title,
  say(
    `${en}\n\n- The books are closed **every night at eleven**.\n- Supplies, wages and rent come out of the takings.\n- What is left goes to the owner's purse, and so does a loss.`,
    `${zh}\n\n- **每晚十一点**结账。\n- 进货、工资和房租从营业额里出。\n- 剩下的归店主，亏了也算店主的。`,
  ),
]

export const GUIDES: Record<string, Guide> = {
  employment: [
    say('Earning a living', '上班挣钱'),
    say(
      'A job has its hours, and pays for those that were worked.\n\n- Wages come **at the end of each shift**.\n- Work trains its skill, and some jobs ask for one.\n- Rent is due at midnight, so keep a little back.',
      '每份工作都有自己的时段，做多久拿多少。\n\n- **每班结束**就发工资。\n- 工作会磨练技能，有些岗位也要求技能。\n- 房租半夜扣，记得留一点。',
    ),
  ],
  gacha: [
    say('Collecting cards', '集卡'),
    say(
      'There are six sets of six cards: three common, one rare, one epic, one legendary.\n\n- One card costs 20, three 55, ten 180.\n- In the **lantern hour** on Saturdays they cost a fifth less.\n- A whole set earns a **title**.',
      '一共六套，每套六张：三张普通，稀有、史诗、传说各一张。\n\n- 单抽 20，三连 55，十连 180。\n- 周六的**灯笼时刻**打八折。\n- 集齐一套可得**称号**。',
    ),
  ],
  fishing: [
    say('Fishing', '钓鱼'),
    say(
      'Take a rod to the beach and wait.\n\n- Most of what bites can be cooked. The boot cannot.\n- On **Tuesdays and Sundays** there is a contest from eight to two; the dearest basket wins.',
      '带上鱼竿去海边，然后等。\n\n- 钓上来的大多能下锅，靴子除外。\n- **周二和周日**八点到十四点有比赛，渔获最值钱的获胜。',
    ),
  ],
  pets: [
    say('Living with a cat', '养猫'),
    say(
      'Keep the bowl full; the cat sees to the rest.\n\nIt eats **once a day**, and lets you know.',
      '把碗添满，其余的猫自有安排。\n\n它**每天**都要吃，而且会提醒你。',
    ),
  ],
  singer: [
    say('Singing', '唱歌'),
    say(
      'Songs begin in a notebook and grow up in the street.\n\nEvery hour of singing trains the **voice**.',
      '歌从本子里开始，在街头长大。\n\n每唱一小时，**嗓子**就好一点。',
    ),
  ],
  farm: [
    say('Farming', '种地'),
    say(
      'Till, sow, water, harvest, and begin again.\n\nThe pens want **feeding** whatever the weather.',
      '翻地、播种、浇水、收获，再从头来。\n\n不管什么天气，牲口都要**喂**。',
    ),
  ],
  dish_research: [
    say('Inventing dishes', '研发新菜'),
    say(
      'Try something that no recipe says. Sometimes it works.\n\nA dish of your own may have **effects**.',
      '试试菜谱上没有的做法，有时真能成。\n\n自创的菜可能带有**效果**。',
    ),
  ],
  furniture: [
    say('Furnishing a home', '布置房间'),
    say(
      'Every piece adds **warmth**, and a warm home is better to rest in.\n\nLamps need something to stand on.',
      '每件家具都会增加**温馨度**，家越温馨，休息越好。\n\n台灯得有地方放。',
    ),
  ],
  tailoring: [
    say('Sewing', '做衣服'),
    say(
      'Cotton, dye and an hour at a machine.\n\nSome garments have a **perk**, which works while they are worn.',
      '棉花、染料，再加缝纫机前的一个钟头。\n\n有的衣服带**属性**，穿在身上才生效。',
    ),
  ],
  marketplace: [
    say('Buying and selling', '买与卖'),
    say(
      'Fresh goods have **a new price every day**.\n\nWho knows the usual price knows when to buy.',
      '生鲜**每天一个价**。\n\n记得平时的价钱，就知道什么时候该买。',
    ),
  ],
  milling: [
    say('Milling and pressing', '加工'),
    say('Wheat becomes flour and beans become oil, at **a fee a batch**.', '麦子磨成面，豆子榨成油，**按批收费**。'),
  ],
  martial_tournament: [
    say('The tournament', '武道大会'),
    say(
      'Fitness decides how hard one hits and how much one takes.\n\nThe last four get a **title**.',
      '体能决定打得多重、扛得多久。\n\n进入四强就有**称号**。',
    ),
  ],
  restaurant_owner: shop(
    say('Running a restaurant', '开餐厅'),
    say('A cook, a buyer and a few dishes of your own.', '一个厨师，一个采购，几道拿手菜。'),
  ),
  bar_owner: shop(
    say('Running a bar', '开酒吧'),
    say('People come for the drinks and stay for the songs.', '客人为酒而来，为歌留下。'),
  ),
  gym_owner: shop(say('Running a gym', '开健身房'), say('Little to buy, much rent to pay.', '进货不多，房租不少。')),
  grocery_owner: shop(
    say('Running a grocery', '开杂货店'),
    say('Many customers, a few coins from each.', '客人多，每人赚一点。'),
  ),
  barbershop_owner: shop(
    say('Running a salon', '开沙龙'),
    say('Hair grows back: that is the whole business.', '头发总会再长，生意就在这儿。'),
  ),
  tailor_studio_owner: shop(
    say('Running a tailoring studio', '开服装工作室'),
    say('Others sew; you let the machines.', '别人做衣服，你出租机器。'),
  ),
  workshop_owner: shop(
    say('Running a workshop', '开作坊'),
    say('The millstones earn while they turn.', '磨盘转着就有进账。'),
  ),
  furniture_workshop_owner: shop(
    say('Running a furniture workshop', '开家具工坊'),
    say('Few orders, each a large one.', '订单不多，单单不小。'),
  ),
}
