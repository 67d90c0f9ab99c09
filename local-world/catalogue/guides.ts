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
      'There are six sets of six cards: three common, one rare, one epic and one legendary. You draw on your phone, and what you get is in your bag at once.\n\n- One card costs 20, three cost 55, ten cost 180.\n- In the **lantern hour** on Saturday evenings they cost a fifth less.\n- A whole set earns a **title**, and the neighbours will ask to see it.\n\nDecide what you will spend before you begin. The card you are missing is not more likely for having been missed ten times, whatever it feels like.',
      '一共六套，每套六张：三张普通，稀有、史诗、传说各一张。在手机上抽，抽到的立刻进背包。\n\n- 单抽 20，三连 55，十连 180。\n- 周六晚上的**灯笼时刻**打八折。\n- 集齐一套可得**称号**，邻居们会来围观。\n\n开抽之前先想好花多少。缺的那张不会因为你已经错过十回就更容易出，不管你心里多么确信。',
    ),
  ],
  fishing: [
    say('Fishing', '钓鱼'),
    say(
      'Take a rod to Golden Sands, find a free spot by the water, and wait. The waiting is most of it, and those who like fishing say that it is the best part.\n\n- Every cast trains your **fishing**, whether or not anything bites.\n- Most of what you land can be cooked. The boot cannot.\n- On **Tuesdays and Sundays** there is a contest from eight to half past one. The three dearest baskets win a prize.\n\nWhatever you catch goes into your fishing log, so that nobody has to take your word for it.',
      '带上鱼竿去金沙海滩，在水边找个空位，然后等。钓鱼多半就是等，喜欢的人说妙就妙在这里。\n\n- 不管有没有鱼咬钩，每一竿都在练**钓鱼**。\n- 钓上来的大多能下锅，靴子除外。\n- **周二和周日**八点到下午一点半有比赛，渔获最值钱的前三名有奖。\n\n钓到的都会记进渔获图鉴，省得别人说你吹牛。',
    ),
  ],
  pets: [
    say('Living with a cat', '养猫'),
    say(
      "You do not own a cat. You share a flat with one, and you are the one with thumbs.\n\n- It eats **once a day**, from its bowl, usually while you sleep.\n- Keep cat food in your bag, and the bowl gets refilled when it runs low. The Corner Market has it.\n- Time spent together is never wasted, though the cat will not say so.\n\nIt will walk about, sit where you meant to, and watch you cook. If it looks at an empty corner for a long time, don't ask.",
      '猫不归你所有。你们只是合住，而你恰好是长了手的那个。\n\n- 它**每天**要吃一顿，多半趁你睡着的时候。\n- 背包里备着猫粮，碗快空了就添上。街角小超市有卖。\n- 陪它的时间不会白花，虽然它嘴上不说。\n\n它会到处溜达，坐在你正要坐的地方，盯着你做饭。要是它对着空墙角看了很久，别问。',
    ),
  ],
  singer: [
    say('Singing', '唱歌'),
    say(
      'Songs begin in a notebook and grow up in front of people. The Pocket Park will listen to anybody, and the Firefly has an open stage.\n\n1. Write a song, and keep a note of where it came from.\n2. Put it on your **setlist**; only those are performed.\n3. Sing. Every hour of it trains your voice.\n\nThere is no wage, only what listeners care to give, and those who come back become your **fans**. If you forget the words, look as though the silence were part of it.',
      '歌从本子里开始，在人前长大。小公园什么人唱都肯听，萤火虫酒吧也有开放舞台。\n\n1. 写一首歌，顺手记下它是怎么来的。\n2. 放进**歌单**，只有歌单里的才能唱。\n3. 开口唱。每唱一小时，唱功就长一点。\n\n没有工资，只有听众愿意给的那些；常来听的会变成你的**粉丝**。忘词了也别慌，就当那段安静是编排好的。',
    ),
  ],
  farm: [
    say('Farming', '种地'),
    say(
      'Sunflower Farm has two fields and three pens, and there is always something to do in one of them.\n\n1. **Till** a fallow strip.\n2. **Sow** it.\n3. **Water** it whenever it has gone dry.\n4. **Harvest** when it is ripe, and begin again.\n\nThe animals want feeding whatever the weather, and the hens pay you back in eggs. Nobody hands out a wage here: what you bring in is what you have. Change into your work clothes first. Everybody thinks they will be careful, and nobody is.',
      '向阳农场有两块地、三个圈，总有一处等着人干活。\n\n1. 找一垄闲着的地，**翻土**。\n2. **播种**。\n3. 土干了就**浇水**。\n4. 熟了就**收**，然后从头再来。\n\n不管什么天气，牲口都得喂，母鸡会拿鸡蛋还你。这里没人发工资，收多少就是多少。下地前先换工装。人人都觉得自己会小心，没有一个做到的。',
    ),
  ],
  dish_research: [
    say('Inventing dishes', '研发新菜'),
    say(
      'Cook what the recipe says until you could do it asleep. Then change one thing.\n\n- Use what is in your bag; a failed try costs only the ingredients and your dinner.\n- The better your **cooking**, the more often it works.\n- A dish of your own goes into your recipe book under the name you give it, and may have **effects** that no ordinary dish has.\n\nOnly such dishes can go on the menu of your own restaurant. Let a neighbour taste it first, and watch the face rather than listening to the words.',
      '先照着菜谱做，做到闭着眼也会。然后改一样东西。\n\n- 用背包里现有的食材；试砸了，赔上的也只是食材和一顿晚饭。\n- **厨艺**越好，越容易成。\n- 自创的菜会用你起的名字记进菜谱本，还可能带着普通菜没有的**特效**。\n\n自己开餐厅，只能卖这样的菜。上菜单前先请邻居尝尝，别听他怎么说，看他的脸。',
    ),
  ],
  furniture: [
    say('Furnishing a home', '布置房间'),
    say(
      'A flat comes with a bed, a kitchen and an echo. The rest is up to you.\n\n- Order a piece in the **shopping app**. It is made, delivered and put up at home.\n- Every piece adds **warmth**, and a warm home is better to rest in.\n- Rugs go on the floor, pictures on a free wall, and table lamps need something to stand on.\n\nLeave the doors clear. Tidy up now and then, since no rug looks its best under a week of socks. Start with one thing that you really like.',
      '房子自带一张床、一个厨房和一屋子回声，其余的看你。\n\n- 在手机的**购物**里下单，做好了会送上门装好。\n- 每件家具都增加**温馨度**，家越温馨，休息得越好。\n- 地毯铺地上，画挂空墙上，台灯得有地方放。\n\n别把门堵了。隔几天收拾一下，再好的地毯也经不住盖一星期袜子。先从一件你真心喜欢的东西买起。',
    ),
  ],
  tailoring: [
    say('Sewing', '做衣服'),
    say(
      'You need cotton, a little dye and a free machine. The Thimble on Lantern Row lets them by the hour.\n\n- Every finished piece trains your **tailoring**.\n- Some garments come out with a **perk**, which works only while they are worn.\n- Clothes get dirty by the day and wear out by the month. Do your laundry.\n\nWhat you no longer wear can go on your stall. Measure twice, cut once, and if it still comes out crooked, wear it as though you meant it.',
      '备好棉花和一点染料，再找台空着的缝纫机。灯笼街的顶针裁缝铺按小时出租。\n\n- 每做完一件，**裁缝**手艺就长一点。\n- 有的衣服做出来带**属性**，穿在身上才生效。\n- 衣服天天会脏，月月会旧，记得洗。\n\n不穿的可以拿去摆摊。量两遍再下剪；要是还是歪了，就当成是故意的，大大方方穿出去。',
    ),
  ],
  marketplace: [
    say('Buying and selling', '买与卖'),
    say(
      "Fresh goods have **a new price every day**, the same all over town. What each seller makes of it is their own affair.\n\n- The Corner Market has the basics, until it sells out.\n- Stalls may be cheaper or dearer, and have things that no shop has.\n- A grocery may **buy** from you, for somewhat less than the day's price.\n\nTo sell, put what you can spare on a stall on Lantern Row. Whoever knows the usual price of an egg knows when to buy a dozen, and is rather tiring at parties.",
      '生鲜**每天一个价**，全城通用；至于各家在这个价上怎么加减，是各家自己的事。\n\n- 街角小超市有日常所需，卖完为止。\n- 摊位有便宜的也有贵的，还有店里见不着的东西。\n- 杂货店可能会**收**你的货，价钱比当天的低一些。\n\n想卖东西，就去灯笼街摆个摊。记得住鸡蛋平时多少钱的人，知道什么时候该囤，只是聚会时有点烦人。',
    ),
  ],
  milling: [
    say('Milling and pressing', '加工'),
    say(
      'Wheat is not flour, as anybody knows who has tried to bake with it. The Old Mill on Lantern Row will see to the difference.\n\n1. Bring what you want ground or pressed.\n2. Take a machine that is standing still.\n3. Pay **the fee for the batch**, and stay while it runs.\n\nWhat comes out goes into your bag, ready for the kitchen or the stall. It is noisy, dusty and oddly restful. You will leave looking twenty years older, but that brushes off.',
      '麦子不是面粉，拿它直接烤过面包的人都懂。中间差的那一步，交给灯笼街的老磨坊。\n\n1. 带上要磨、要榨的东西。\n2. 挑一台闲着的机器。\n3. **按批付费**，守着它转完。\n\n出来的东西直接进背包，下厨、摆摊都行。那里又吵又呛，却莫名让人安心。出门时你会显得老了二十岁，不要紧，拍一拍就掉了。',
    ),
  ],
  martial_tournament: [
    say('The tournament', '武道大会'),
    say(
      'Sign up on your phone at the weekend. The bouts are on **Monday, Tuesday and Wednesday evening**, one round each, and whoever loses is out.\n\n- **Fitness** decides how hard you hit and how much you take.\n- With an odd number of entrants, somebody gets a bye.\n- The last four get a **title**.\n\nTrain at the Iron Heron, and spar with anybody who is willing. Sleep well the night before. Bow first, and help the other up afterwards: you will be standing behind them at the market tomorrow.',
      '周末在手机上报名。比赛在**周一、周二、周三的晚上**，每晚一轮，输了就出局。\n\n- **体能**决定你打得多重、扛得多久。\n- 人数凑不齐对的时候，会有人轮空。\n- 进入四强就有**称号**。\n\n平时去铁鹤健身房练，逮着愿意的人就切磋。头天晚上睡个好觉。上场先行礼，打完把人扶起来：明天在超市排队，你可能就站在他后面。',
    ),
  ],
  restaurant_owner: shop(
    say('Running a restaurant', '开餐厅'),
    say(
      'You need a cook, a buyer and a few dishes of your own. Keep the menu short: three things done well bring more people back than ten done somehow.\n\nWatch the larder. A dish whose ingredients have run out is off the menu, and it is always the one that everybody came for.',
      '一个厨师，一个采购，再加几道自己的拿手菜。菜单别贪长，三道做得好，比十道凑合更留得住人。\n\n盯紧库房。哪道菜的食材断了就得停售，而且停的总是大家专程来吃的那道。',
    ),
  ),
  bar_owner: shop(
    say('Running a bar', '开酒吧'),
    say(
      "People come for the drinks and stay for the songs. Invent a few drinks at your own counter, put the good ones on the menu, and find a bartender who remembers names.\n\nThe afternoon will be empty; don't take it to heart. A bar earns its whole day after dark.",
      '客人为酒而来，为歌留下。在自家吧台上调几款新酒，好的放上酒单，再找个记得住人名的调酒师。\n\n下午没人是正常的，别往心里去。酒吧一天的钱都是天黑以后挣的。',
    ),
  ),
  gym_owner: shop(
    say('Running a gym', '开健身房'),
    say(
      'There is little to buy and much rent to pay, so a gym lives on those who come again. Sell visits to the curious and memberships to the hopeful.\n\nA good coach is worth the wage. People skip a workout easily, but they hate to keep somebody waiting.',
      '进货不多，房租不少，所以健身房全靠回头客。好奇的人卖他单次，下了决心的人卖他卡。\n\n好教练值那份工资。翘一次锻炼很容易，让人白等一场可就不好意思了。',
    ),
  ),
  grocery_owner: shop(
    say('Running a grocery', '开杂货店'),
    say(
      "Many customers, a few coins from each. Most of what comes in goes straight back out for stock, so the margin is thin and the shelves must never be bare.\n\nChoose how you stand to the town's prices, and stay with it. You can also buy from the neighbours, who always have too much of something.",
      '客人多，每人身上赚一点。进来的钱大半转手又去进了货，利薄，所以货架千万不能空。\n\n想好比市价贵还是便宜，定了就别老变。也可以收邻居的货，他们总有点什么多得吃不完。',
    ),
  ),
  barbershop_owner: shop(
    say('Running a salon', '开沙龙'),
    say(
      'Hair grows back: that is the whole business. A stylist does the work, and the shop is paid for each part of a look that was changed.\n\nYou will have few customers and know them all. A short queue is good advertising, and a long one sends people home to their own scissors.',
      '头发总会再长，生意就在这儿。活由造型师干，客人改了几处，店里就收几处的钱。\n\n客人不多，个个你都认识。门口排两个人是招牌，排得太长，人家就回去自己剪了。',
    ),
  ),
  tailor_studio_owner: shop(
    say('Running a tailoring studio', '开服装工作室'),
    say(
      'Others sew; you let the machines. There is no staff to pay and hardly anything to buy, and the only question each day is how many of the chairs were taken.\n\nKeep the fee where a beginner can afford a failure. They come back for the second sleeve.',
      '别人做衣服，你出租机器。不用雇人，也几乎不用进货，每天只需要关心坐满了几把椅子。\n\n价钱别定太高，让新手也做得起一件废品。他们还得回来做第二只袖子呢。',
    ),
  ),
  workshop_owner: shop(
    say('Running a workshop', '开作坊'),
    say(
      'The millstones earn while they turn. Customers bring their own wheat and beans, do their own waiting, and pay you by the batch.\n\nIt will never make you rich in a week, and it seldom goes wrong. Be on good terms with the farmers: their harvest is your busy season.',
      '磨盘转着就有进账。客人自带麦子和豆子，自己守着，按批付钱给你。\n\n这行发不了横财，也很少出岔子。跟农民处好关系，他们的收获季就是你的旺季。',
    ),
  ),
  furniture_workshop_owner: shop(
    say('Running a furniture workshop', '开家具工坊'),
    say(
      'Few orders, each a large one. Keep wood in stock and a maker at the bench, so that an order can be begun on the day it comes.\n\nThere will be days without a single customer, and then somebody moves house. Judge the business by the week, never by the day.',
      '订单不多，单单不小。木料要备着，木匠要在岗，这样单子一来当天就能开工。\n\n有时一整天没一个客人，转头就赶上有人搬家。这门生意要按星期看，别按天看。',
    ),
  ),
}
