/** Guides to many of the game's activities, which both residents and players read. */
import type { BusinessKind } from '@/app/api/business-records'
import { fill, inMoney, say, type Pair } from '../ground/words'
import { FITTINGS } from './businesses/shop-fittings'
import { SHOPS } from './businesses/shops'

/**
 * Title and text are both a `Pair`, so swapping them compiles without complaint; the order has to
 * be kept by hand. Each `Pair` holds the English wording first and the Chinese second. The texts
 * carry light markup, with `**` for emphasis, `- ` or `1. ` for list items and a blank line
 * between paragraphs, so the line breaks inside the strings matter.
 */
type Guide = [title: Pair, text: Pair]

/**
 * Fills a shop guide with figures from the tables that define the businesses, so that a new rent
 * or wage reaches the text without an edit here. Only the numbers follow, not the claims around
 * them. The gym's text says that no shop costs more to open or pays more rent, which holds while
 * its 4000 and 50 are the highest; the workshop is called the cheapest on both counts, with 1200
 * and 25. Reread those two texts whenever an opening cost or a rent changes.
 */
const shop = (kind: BusinessKind, title: Pair, text: Pair): Guide => {
  // `SHOPS` has an entry for each `BusinessKind`, so the lookup can't miss. The ticket and the
  // cost of supplies stay out of the guides: a text that wants to mention them needs them taken
  // out here and passed to `fill` below. Rent and wage are per day, and the wage is for each
  // employee, so a text must not present it as the whole payroll: the restaurant's 60 is paid
  // twice, for its two cooks.
  const { rent, wage, customers } = SHOPS[kind]
  // The cost of opening lives in a different table from the daily figures. It doesn't include what
  // `FITTINGS` lists as `equipment`, so the gym's guide quotes 4000 and not 4600.
  const opening = inMoney(FITTINGS[kind].opening)
  // Only the text is filled; a placeholder in a title would stay as it is and make the catalogue
  // test fail. The names of these four values are the ones that a text may use in braces, in both
  // languages. A text needn't use them all: the tailoring studio, the grocery and the workshop
  // have no staff and a wage of 0, and their texts leave `{wage}` out. Customers are a plain
  // count, so they become a string without a currency: the restaurant's 18 gives "Expect some 18
  // guests on a usual day".
  return [title, fill(text, { opening, rent: inMoney(rent), wage: inMoney(wage), customers: String(customers) })]
}

/**
 * The keys are what a footprint's `guideKey` refers to, and the catalogue test fails if one of
 * those is missing here; rename them on both sides. For the shops, the key and the kind passed to
 * `shop` are matched by hand: `bar_owner` with `'gym'` would compile and quote the gym's figures.
 * Guides that aren't built by `shop` carry their numbers as plain words in both languages, such as
 * the card prices of 20, 55 and 180, so a change to the catalogue's prices or hours has to be
 * repeated in them.
 */
export const GUIDES: Record<string, Guide> = {
  employment: [
    say('Earning a living', '上班挣钱'),
    say(
      'A job has its hours, and pays for those that were worked. The Jobs app lists who is hiring, and what they ask for.\n\n- Wages come **at the end of each shift**.\n- Work trains its skill, and some jobs ask for one.\n- Rent is due at midnight, so keep a little back.\n\nMost of being good at a job is being there. Go to bed in time, eat something first, and learn the name of whoever has the keys.',
      '每份工作都有自己的时段，做多久拿多少。哪里缺人、有什么要求，手机的「招聘」里都有。\n\n- **每班结束**就发工资。\n- 工作会磨练技能，有些岗位也要求技能。\n- 房租半夜扣，记得留一点。\n\n把活干好，一大半靠的是人到场。早点睡，吃了饭再去，再记住管钥匙的那位叫什么。',
    ),
  ],
  gacha: [
    say('Collecting cards', '集卡'),
    say(
      'There are six sets of six cards: three common, one rare, one epic and one legendary. You draw in the Gacha app, and what you get is in your bag at once.\n\n- One card costs $20, three cost $55, ten cost $180.\n- In the **lantern hour** on Saturday evenings they cost a fifth less.\n- A whole set earns a **title**, and the neighbours will ask to see it.\n\nDecide what you will spend before you begin. The card you are missing is not more likely for having been missed ten times, whatever it feels like.',
      '一共六套，每套六张：三张普通，稀有、史诗、传说各一张。在手机的「扭蛋」里抽，抽到的立刻进背包。\n\n- 单抽20元，三连55元，十连180元。\n- 周六晚上的**灯笼时刻**打八折。\n- 集齐一套可得**称号**，邻居们会来围观。\n\n开抽之前先想好花多少。缺的那张不会因为你已经错过十回就更容易出，不管你心里多么确信。',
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
      '歌是在本子上写出来的，也是在人前唱出来的。小公园里谁唱都有人听，萤火虫酒吧也有开放舞台。\n\n1. 写一首歌，顺手记下它是怎么来的。\n2. 放进**歌单**，只有歌单里的才能唱。\n3. 开口唱。每唱一小时，唱功就长一点。\n\n没有工资，只有听众愿意给的那些；常来听的会变成你的**粉丝**。忘词了也别慌，就当那段安静是编排好的。',
    ),
  ],
  farm: [
    say('Farming', '种田'),
    say(
      'Sunflower Farm has two fields and three pens, and there is always something to do in one of them.\n\n1. **Till** a fallow strip.\n2. **Sow** it.\n3. **Water** it whenever it has gone dry.\n4. **Harvest** when it is ripe, and begin again.\n\nThe animals want feeding whatever the weather, and the hens pay you back in eggs. Nobody hands out a wage here: what you bring in is what you have. Change into your work clothes first. Everybody thinks they will be careful, and nobody is.',
      '向阳农场有两块地、三个圈，总有一处等着人干活。\n\n1. 找一垄闲着的地，**翻地**。\n2. **播种**。\n3. 土干了就**浇水**。\n4. 熟了就**收**，然后从头再来。\n\n不管什么天气，牲口都得喂，母鸡会拿鸡蛋还你。这里没人发工资，收多少就是多少。下地前先换工装。人人都觉得自己会小心，没有一个做到的。',
    ),
  ],
  dish_research: [
    say('Inventing dishes', '研发新菜'),
    say(
      'Cook what the recipe says until you could do it asleep. Then change one thing.\n\n- Use what is in your bag; a failed try costs only the ingredients and your dinner.\n- The better your **cooking**, the more often it works.\n- A dish of your own joins your original recipes under the name you give it, and may have **effects** that no ordinary dish has.\n\nOnly such dishes can go on the menu of your own restaurant. Let a neighbour taste it first, and watch the face rather than listening to the words.',
      '先照着菜谱做，做到闭着眼也会。然后改一样东西。\n\n- 用背包里现有的食材；试砸了，赔上的也只是食材和一顿晚饭。\n- **厨艺**越好，越容易成。\n- 自创的菜会用你起的名字记进原创菜谱，还可能带着普通菜没有的**特效**。\n\n自己开餐厅，只能卖这样的菜。上菜单前先请邻居尝尝，别听他怎么说，看他的脸。',
    ),
  ],
  furniture: [
    say('Furnishing a home', '布置房间'),
    say(
      'A flat comes with a bed, a kitchen and an echo. The rest is up to you.\n\n- Order a piece in the **Shopping** app. It is made, delivered and put up at home.\n- Every piece adds **warmth**, and a warm home is better to rest in.\n- Rugs go on the floor, pictures on a free wall, and table lamps need something to stand on.\n\nLeave the doors clear. Tidy up now and then, since no rug looks its best under a week of socks. Start with one thing that you really like.',
      '房子自带一张床、一个厨房和一屋子回声，其余的看你。\n\n- 在手机的**购物**里下单，做好了会送上门装好。\n- 每件家具都增加**温馨值**，家越温馨，休息得越好。\n- 地毯铺地上，画挂空墙上，台灯得有地方放。\n\n别把门堵了。隔几天收拾一下，再好的地毯也经不住盖一星期袜子。先从一件你真心喜欢的东西买起。',
    ),
  ],
  tailoring: [
    say('Sewing', '做衣服'),
    say(
      'You need cotton, a little dye and a free machine. The Thimble on Lantern Row lets you use one for a small fee.\n\n- Every finished piece trains your **tailoring**.\n- Some garments come out with a **perk**, which works only while they are worn.\n- Clothes get dirty by the day and wear out by the month. Do your laundry.\n\nWhat you no longer wear can go on your stall. Measure twice, cut once, and if it still comes out crooked, wear it as though you meant it.',
      '备好棉花和一点染料，再找台空着的缝纫机。灯笼街的顶针裁缝铺就有，付点工费就能用。\n\n- 每做完一件，**裁缝**手艺就长一点。\n- 有的衣服做出来带**属性**，穿在身上才生效。\n- 衣服天天会脏，月月会旧，记得洗。\n\n不穿的可以拿去摆摊。量两遍再下剪；要是还是歪了，就当成是故意的，大大方方穿出去。',
    ),
  ],
  marketplace: [
    say('Buying and selling', '买与卖'),
    say(
      "Fresh goods have **a new price every day**, the same all over town. What each seller makes of it is their own affair.\n\n- The Corner Market has the basics, until it sells out.\n- Stalls may be cheaper or dearer, and have things that no shop has.\n- A grocery may **buy** from you, for somewhat less than the day's price.\n\nTo sell, put what you can spare on a stall on Lantern Row. Whoever knows the usual price of an egg knows when to buy a dozen, and is rather tiring at parties.",
      '生鲜**每天一个价**，全城通用；至于各家在这个价上怎么加减，是各家自己的事。\n\n- 街角小超市有日常所需，卖完为止。\n- 摊位有便宜的也有贵的，还有店里见不着的东西。\n- 居民开的超市可能会**收**你的货，价钱比当天的低一些。\n\n想卖东西，就去灯笼街摆个摊。记得住鸡蛋平时多少钱的人，知道什么时候该囤，只是聚会时有点烦人。',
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
      'Sign up in the Tournament app at the weekend. The bouts are on **Monday, Tuesday and Wednesday evening**, one round each, and whoever loses is out.\n\n- **Fitness** decides how hard you hit and how much you take.\n- If the bracket is not full, somebody gets a bye.\n- The last four get a **title**.\n\nTrain at the Iron Heron, and spar with anybody who is willing. Sleep well the night before. Bow first, and help the other up afterwards: you will be standing behind them at the market tomorrow.',
      '周末在手机的「武道大会」里报名。比赛在**周一、周二、周三的晚上**，每晚一轮，输了就出局。\n\n- **体能**决定你打得多重、扛得多久。\n- 对阵表排不满的时候，会有人轮空。\n- 进入四强就有**称号**。\n\n平时去铁鹤健身房练，逮着愿意的人就切磋。头天晚上睡个好觉。上场先行礼，打完把人扶起来：明天在超市排队，你可能就站在他后面。',
    ),
  ],
  restaurant_owner: shop(
    'restaurant',
    say('Running a restaurant', '开餐厅'),
    say(
      'You need {opening} to open, somebody at the stove and a few dishes of your own. Keep the menu short: three things done well bring more people back than ten done somehow.\n\n- The rent is **{rent} a day**, and each cook gets {wage}.\n- Expect some {customers} guests on a usual day.\n- The books are closed at eleven every night. What is left is yours, and so is a loss.\n\nWatch the pantry. A dish whose ingredients have run out is sold out, and it is always the one that everybody came for.',
      '开店要{opening}，还得有人掌勺，有几道自己的拿手菜。菜单别贪长，三道做得好，比十道凑合更留得住人。\n\n- 日租**{rent}**，每位厨师一天{wage}。\n- 平常一天来{customers}位上下的客人。\n- 每晚十一点结账，赚了是你的，亏了也是你的。\n\n盯紧库存。哪道菜的食材断了就得沽清，而且沽清的总是大家专程来吃的那道。',
    ),
  ),
  bar_owner: shop(
    'bar',
    say('Running a bar', '开酒吧'),
    say(
      "People come for the drinks and stay for the songs. With {opening} the counter is yours; what goes over it you have to invent.\n\n1. Try out some drinks, and put the good ones **on the menu**.\n2. Keep their **spirits** in the storeroom. The mixers are paid by the glass.\n3. Find a bartender who remembers names. That is {wage} a day, on top of {rent} in rent.\n\nThe afternoon will be empty; don't take it to heart. A bar earns its whole day after dark.",
      '客人为酒而来，为歌留下。花{opening}，吧台就是你的了，至于卖什么，得自己琢磨。\n\n1. 调几款新酒，好的放上**酒单**。\n2. 库房里备足**基酒**，辅料按杯算钱。\n3. 找个记得住人名的调酒师，一天{wage}；另有日租{rent}。\n\n下午没人是正常的，别往心里去。酒吧一天的钱都是天黑以后挣的。',
    ),
  ),
  gym_owner: shop(
    'gym',
    say('Running a gym', '开健身房'),
    say(
      'No shop costs more to open, at {opening}, and none pays more rent, at {rent} a day. But there is hardly anything to buy afterwards, so a gym lives on those who come again.\n\n- Sell **day passes** to the curious.\n- Sell **memberships** to the hopeful.\n- Sell **lesson packs** to those who know themselves.\n\nA good coach is worth the {wage} a day. People skip a workout easily, but they hate to keep somebody waiting.',
      '论开店，数它最贵，要{opening}；论日租，也数它最高，{rent}。好在往后几乎不用进货，所以健身房全靠回头客。\n\n- 来看新鲜的，卖他**单次入场**。\n- 下了决心的，卖他**月卡**。\n- 知道自己管不住自己的，卖他**课包**。\n\n好教练值那一天{wage}。翘一次锻炼很容易，让人白等一场可就不好意思了。',
    ),
  ),
  grocery_owner: shop(
    'grocery',
    say('Running a grocery store', '开超市'),
    say(
      "Some {customers} customers a day, and a few coins from each. It costs {opening} to open and {rent} a day in rent, and you mind it yourself. Most of what comes in goes straight back out for stock, so the shelves must never be bare.\n\n- **Pricing**: a bit cheaper than the town, the same, or a bit pricier. Choose, and stay with it.\n- **Buyback**: take what the neighbours bring, for less than the day's price. It comes out of your own purse.\n\nThey always have too much of something, and it is usually potatoes.",
      '一天{customers}来位客人，每人身上赚一点。开店{opening}，日租{rent}，店自己看。进来的钱大半转手又去进了货，利薄，所以货架千万不能空。\n\n- **定价**：便宜一点、随行就市，还是贵一点，定了就别老变。\n- **收购**：按市价打个折收邻居的货，钱从你自己兜里出。\n\n街坊们总有点什么多得吃不完，多半是土豆。',
    ),
  ),
  barbershop_owner: shop(
    'barbershop',
    say('Running a styling salon', '开造型沙龙'),
    say(
      'Hair grows back: that is the whole business. Once you have found the {opening} to open, a stylist does the work.\n\n- The shop is paid for **each part of a look that changed**: hair, skin tone, eyes, accessories.\n- The stylist gets {wage} a day and the landlord {rent}, however few came.\n- About {customers} do come, and you will know them all.\n\nA short queue is good advertising. A long one sends people home to their own scissors.',
      '头发总会再长，生意就在这儿。凑够{opening}把店开起来，活交给造型师。\n\n- 头发、肤色、眼睛、饰品，**改了几处收几处的钱**。\n- 不管来几个人，造型师一天{wage}，房东一天{rent}。\n- 一天也就{customers}位左右，个个你都认识。\n\n门口排两个人是招牌，排得太长，人家就回去自己剪了。',
    ),
  ),
  tailor_studio_owner: shop(
    'tailor_studio',
    say('Running a tailoring studio', '开服装工作室'),
    say(
      'Others sew; you let the machines. It takes {opening} to open. There is no staff to pay and hardly anything to buy, so the only question each day is whether the fees came to more than the {rent} in rent.\n\n- Customers pay **by the garment**.\n- An **upgraded** machine is done sooner.\n- The very best has a **signature** perk, which people will cross town for.\n\nBe kind to beginners. They have to come back for the second sleeve.',
      '别人做衣服，你出租机器。开店要{opening}，不用雇人，也几乎不用进货，每天只需要关心工费够不够交那{rent}房租。\n\n- 客人**按件**付工费。\n- 缝纫机**升级**以后做得更快。\n- 顶级的机器还有**招牌**属性，有人肯为它跑半座城。\n\n对新手和气些，他们还得回来做第二只袖子呢。',
    ),
  ),
  workshop_owner: shop(
    'workshop',
    say('Running a workshop', '开作坊'),
    say(
      'The millstones earn while they turn. At {opening} this is the cheapest shop to open, and at {rent} a day the cheapest to keep.\n\n- Customers bring their own wheat and beans, and do their own waiting.\n- They pay **by the batch**, some {customers} of them a day.\n- When there is a queue, buy **another machine**.\n\nIt will never make you rich in a week, and it seldom goes wrong. Be on good terms with the farmers: their harvest is your busy season.',
      '磨盘转着就有进账。开店{opening}，日租{rent}，全城没有比这更小的本钱了。\n\n- 客人自带麦子和豆子，自己守着。\n- 工费**按批**收，一天{customers}批上下。\n- 门口排起队了，就再添一台**加工机**。\n\n这行发不了横财，也很少出岔子。跟农民处好关系，他们的收获季就是你的旺季。',
    ),
  ),
  furniture_workshop_owner: shop(
    'furniture_workshop',
    say('Running a furniture workshop', '开家具工坊'),
    say(
      "Few orders, each a large one: {customers} make a good day's work. Opening costs {opening}, and the rent is {rent} a day.\n\n- Keep **wood** in stock, so that an order can be begun as it comes.\n- Keep a **maker** at the workbench, for {wage} a day.\n- Those who would rather saw for themselves pay for the **bench**.\n\nThere will be days when the sawdust settles, and then somebody moves house. Judge the business by the week, never by the day.",
      '订单不多，单单不小，一天有{customers}单就够忙的了。开店{opening}，日租{rent}。\n\n- **木料**要备着，单子一来就能开工。\n- **木匠**要在岗，一天{wage}。\n- 想自己动手的客人，收他**工位费**。\n\n有时闲得刨花都落了灰，转头就赶上有人搬家。这门生意要按星期看，别按天看。',
    ),
  ),
}
