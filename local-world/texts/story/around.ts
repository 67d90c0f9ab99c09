/** Story lines about what happens around residents, about pauses in what they do, and about their walks. */
import {
  BAR,
  BEACH,
  COURTYARD,
  FARM,
  GARDEN,
  GYM,
  ICE_CREAM,
  MARKET,
  PARK,
  RESTAURANT,
  SHOPPING_STREET,
  STREET,
  TAILOR,
} from '../../catalogue/places/places'
import { say, type Pair } from '../../ground/words'

/**
 * Small events for a resident who is at home. They assume a flat in a shared house, with a
 * neighbour upstairs, a wall, a hall and a letter box, and nobody else in the room. `{name}` is
 * optional, but where it occurs it stands in both languages, often at different points of the
 * sentence, so it has to be replaced inside the text and can't be put in front. With Mei, the
 * third line ends "Mei whistles the rest."
 */
export const AT_HOME: Pair[] = [
  say('The neighbour upstairs practises the tango. Alone.', '楼上邻居在练探戈，一个人。'),
  say('A ladybird crosses the table as if it had an appointment.', '一只瓢虫穿过桌子，像是赶着赴约。'),
  say(
    'Somebody in the yard whistles half a tune. {name} whistles the rest.',
    '院子里有人吹了半首曲子，{name}接着吹完。',
  ),
  say('The pipes knock twice. {name} knocks back.', '水管响了两声，{name}也敲了两下。'),
  say('The smell of frying onions comes through the wall.', '隔壁飘来炸洋葱的香味。'),
  say('{name} finds a forgotten tea on the shelf, perfectly cold.', '{name}在架子上发现一杯忘了喝的茶，凉得很彻底。'),
  say(
    'A letter for somebody else is in the box. {name} takes it across the hall.',
    '信箱里有封别人的信，{name}给送到了对门。',
  ),
  say('A train can be heard far off, if the wind is right.', '风向对的时候，能听见远处的火车。'),
]

/**
 * Lines by place, for events that could happen only there or that suit it best. The keys are the
 * values of the imported constants, so if two places ever shared a value, the later list would
 * silently replace the earlier one. The type promises a list for any string, yet a place without
 * an entry gives undefined. The lists differ much in length: the restaurant has nine lines, while
 * the courtyard and the beach have one each, so a repeated pick there gives the same line again.
 * Only the chestnut line in the garden uses `{name}`.
 */
export const AROUND: Record<string, Pair[]> = {
  [RESTAURANT]: [
    say(
      'There is a birthday at table two. Everybody sings, in several keys.',
      '二号桌有人过生日，大家一起唱，调子各不相同。',
    ),
    say('A dog waits outside and reads the menu.', '一只狗在门外等着，像在看菜单。'),
    say('Somebody sends a compliment to the kitchen. The kitchen blushes.', '有人夸后厨做得好，后厨脸红了。'),
    say('The wobbly table gets a folded napkin. It holds.', '晃动的桌子垫了张餐巾，稳了。'),
    say('An old couple shares one bowl and two spoons.', '一对老夫妻，一只碗，两把勺。'),
    say('Somebody proposes at table five. She says: after the noodles.', '五号桌有人求婚，她说：先吃完面。'),
    say('A man reads the whole menu aloud and orders water.', '有位先生把菜单从头念到尾，点了一杯水。'),
    say("The soup of the day is yesterday's, and proud of it.", '今日例汤是昨天的，还挺自豪。'),
    say('Two strangers reach for the same vinegar, and both let go.', '两个陌生人同时去拿醋，又同时松了手。'),
  ],
  [MARKET]: [
    say('The bell over the door rings. It was the wind.', '门铃响了，是风。'),
    say('Two ladies discuss one melon at length.', '两位太太对着一个瓜讨论了很久。'),
    say('A jar of olives rolls down the aisle and stops politely.', '一罐橄榄滚过过道，礼貌地停住了。'),
    say('The radio plays a song that everybody half remembers.', '收音机放了首大家都只记得一半的歌。'),
  ],
  [GARDEN]: [
    say('A kite gets stuck in the willow. Three people have advice.', '风筝挂在柳树上，三个人在出主意。'),
    say('The fountain stops, coughs, and goes on.', '喷泉停了，咳两声，又喷了。'),
    say('Pigeons hold a meeting on the path.', '鸽子在小路上开会。'),
    say('A girl gives {name} a chestnut. For luck, she says.', '一个小女孩给了{name}一颗栗子，说是带来好运。'),
    say('Somebody reads aloud on the next bench. It is a good part.', '旁边长椅上有人在念书，正念到精彩处。'),
  ],
  [STREET]: [
    say('The bread van passes and leaves its smell behind.', '面包车开过去，香味留了下来。'),
    say('A cat sits in the middle of the road. The road waits.', '一只猫坐在路中间，整条路都在等它。'),
    say('The post arrives. Most of it is for number nine.', '邮递员来了，大半是九号的信。'),
  ],
  [COURTYARD]: [say('Laundry waves from three windows.', '三扇窗外晾着衣服，随风挥手。')],
  [SHOPPING_STREET]: [
    say('A man carries a tall mirror. The sky crosses the street.', '有人抬着一面大镜子，天空过了马路。'),
    say('The lanterns are being dusted, one by one.', '有人在一盏一盏地擦灯笼。'),
    say('A busker knows only sad songs, but plays them fast.', '卖艺的人只会悲伤的歌，但弹得很快。'),
  ],
  [ICE_CREAM]: [
    say('A boy counts his coins again. Now it is enough.', '小男孩又数了一遍硬币，这回够了。'),
    say('Somebody orders for a dog. The dog prefers vanilla.', '有人给狗也点了一份，狗喜欢香草味。'),
    say('A grandmother orders two scoops and one regret.', '一位奶奶要了两球，外加一点后悔。'),
    say('The sun comes in and everybody eats faster.', '太阳照进来，大家都吃快了。'),
    say('The freezer hums. Two children hum along.', '冰柜嗡嗡响，两个孩子跟着哼。'),
  ],
  [TAILOR]: [
    say('The bell rings, and a wedding dress comes in on two legs.', '门铃一响，一件婚纱自己走了进来，下面有两条腿。'),
    say('A child asks how much for a cape that really flies.', '有个小孩来问，真能飞的披风多少钱。'),
    say('The mirror says yes. The customer says hmm.', '镜子说好看，客人说“嗯……”'),
    say('A moth looks in, sees the scissors, and leaves.', '一只飞蛾探头进来，看见剪刀，走了。'),
    say('The iron hisses like a small dragon.', '熨斗嘶嘶响，像条小龙。'),
    say('A button rolls under the cupboard, to the others.', '一颗纽扣滚到柜子底下，和同伴会合了。'),
  ],
  [GYM]: [
    say('Big Wen puts a weight down, and the street feels it.', '大文放下杠铃，整条街都感觉到了。'),
    say('Somebody has been stretching for an hour, and nothing else.', '有人拉伸了一个小时，别的什么也没练。'),
  ],
  [BAR]: [
    say('A moth has the best seat, right under the lamp.', '一只飞蛾占了最好的位子，就在灯底下。'),
    say('Two strangers find out that they are cousins. Again.', '两个陌生人又一次发现彼此是表亲。'),
  ],
  [BEACH]: [say('A sandcastle is lost to the sea with all hands.', '一座沙堡连同全体守军沉入了大海。')],
  [FARM]: [
    say('Turnip herds a wheelbarrow, with success.', '萝卜在赶一辆独轮车，赶得很成功。'),
    say('The scarecrow has a crow on each arm.', '稻草人两条胳膊上各站着一只乌鸦。'),
  ],
  [PARK]: [
    say('A deer looks, decides, and goes on eating.', '一头鹿看了看，想了想，接着吃草。'),
    say('Far below, a train draws a line through the fields.', '山下，一列火车在田野上画了条线。'),
  ],
}

/**
 * Said when a resident stops what it is doing to talk with somebody it knows. `{name}` is the
 * resident whose story is told and `{you}` the other person, not the reader: the verbs are in the
 * third person, as in "{you} is here", so a name has to go in. `{you}` occurs in all of these
 * lines and `{name}` only in some, so a line can't be relied on to say who paused.
 */
export const PAUSES: Pair[] = [
  say('{you} is here. A few words.', '{you}在这儿，聊几句。'),
  say('{name} looks up. {you}!', '{name}抬起头，是{you}！'),
  say('{you} has something to say.', '{you}有话要说。'),
  say('A word with {you} first.', '先跟{you}说句话。'),
  say('{you}, of all people. This can wait.', '居然碰上{you}，手头的先放放。'),
  say('{name} and {you} nod, and it does not stay at a nod.', '{name}和{you}点了个头，点完没收住。'),
]

/**
 * The counterpart of `PAUSES` for somebody the resident hasn't met. There is no `{you}` here,
 * since the story would otherwise give away a name that the resident doesn't know yet. The first
 * line has no placeholder at all and must pass through the filling unchanged.
 */
export const NEW_FACES: Pair[] = [
  say('Somebody new is here.', '来了个没见过的人。'),
  say('{name} looks up. A new face!', '{name}抬起头，是张新面孔！'),
]

/**
 * Closes a pause that `PAUSES` or `NEW_FACES` opened. The lines mention neither the other person
 * nor the activity, so they fit after both lists and with whatever was interrupted. They also
 * presume that the resident really goes on with the same thing; after a change of plan "Back to
 * it." would be untrue. "Which hand did what" suits handiwork best, but still holds as a joke
 * elsewhere.
 */
export const RESUMES: Pair[] = [
  say('Back to it.', '接着来。'),
  say('Where was I? Ah.', '刚才到哪儿了？哦。'),
  say('{name} goes on, smiling.', '{name}笑着继续。'),
  say('Now, then.', '好，继续。'),
  say('{name} finds the place again, more or less.', '{name}差不多找回了刚才的地方。'),
  say('And on, as if nothing had been.', '接着来，就当什么都没发生。'),
  say('{name} needs a moment to remember which hand did what.', '{name}愣了一下，想不起刚才哪只手在干什么。'),
]

/** For work or studies that stop for a meal, and go on after it. */
export const BREAKS: Pair[] = [
  say('So much for the morning. The rest can wait for lunch.', '上午就到这儿，剩下的吃完饭再说。'),
  say('A stomach rumbles. {name} takes the hint.', '肚子叫了一声，{name}心领神会。'),
  say('{name} stretches until something clicks. Time for a break.', '{name}伸了个懒腰，骨头咔哒一响，该歇歇了。'),
]

/**
 * The second half of a pair with `BREAKS`: these lines presume that a first part of the work is
 * done and that a meal came in between, as "Second half" and "fed and fearless" show. For an
 * interruption without food, `RESUMES` is the right list. All of them contain `{name}`.
 */
export const AFTER_BREAKS: Pair[] = [
  say('Everything is just where {name} left it. Unfortunately.', '一切都还是{name}走时的样子，可惜。'),
  say('Second half. {name} rolls up the other sleeve.', '下半场，{name}把另一只袖子也卷了起来。'),
  say('{name} is back, fed and fearless.', '{name}回来了，吃饱了，什么都不怕。'),
]

/**
 * The first line of a walk by somebody who knows the city: "The feet know the way" and "the usual
 * way" would be wrong for a newcomer, who has `FIRST_STEPS`. No line tells where the walk leads,
 * so there is no `{place}` to fill, and each fits any destination. The resident leaves on foot,
 * and several lines, with their keys, stove and laces, sound most natural when it starts from
 * home. Those without `{name}` rely on the story around them to show who is meant.
 */
export const SETTING_OUT: Pair[] = [
  say('{name} goes back for the keys, and then goes.', '{name}回头拿了趟钥匙，这才出发。'),
  say('{name} leaves with a plan and half a biscuit.', '{name}带着一个计划和半块饼干上路了。'),
  say('Off, before something else comes up.', '趁还没别的事，赶紧走。'),
  say('{name} checks the sky, the pockets and the time.', '{name}看看天，摸摸口袋，瞧瞧时间。'),
  say('The feet know the way. {name} lets them.', '脚认得路，{name}就随它们走。'),
  say('{name} sets off.', '{name}动身了。'),
  say('Keys, purse, off.', '钥匙、钱包，出发。'),
  say('{name} takes the usual way, at the usual pace.', '{name}走老路，不紧不慢。'),
  say('{name} walks and hums.', '{name}边走边哼歌。'),
  say('{name} is off, hands in pockets.', '{name}两手插兜，上路了。'),
  say(
    '{name} gets as far as the corner, and is sure about the stove. Fairly sure.',
    '{name}走到拐角，确定灶关了。基本确定。',
  ),
  say('One sleeve, the other sleeve, out.', '一只袖子，另一只袖子，出发。'),
  say('{name} says goodbye to nobody in particular, and goes.', '{name}冲着空气说了声“走了”，就走了。'),
  say('Left foot first, for luck.', '先迈左脚，图个吉利。'),
  say('{name} leaves five minutes early, and spends them on the laces.', '{name}早出门五分钟，全花在鞋带上了。'),
  say('On the way, with time to spare for one puddle.', '上路了，时间富余，够绕一个水坑。'),
]

/**
 * For places between the start and the goal of a walk. `{place}` is in every line and in both
 * languages, since naming the place is the point. It may open the sentence or stand inside it, so
 * the name must read well in both positions: with Lantern Row, "Lantern Row, and on." but also
 * "Mei crosses Lantern Row and steps on no cracks." The resident passes through and doesn't stay,
 * so nothing here may suggest an arrival. Remarks on the distance are kept vague ("Half the way,
 * or a third"), because a line doesn't know how far along the route it is used.
 */
export const PASSING: Pair[] = [
  say('{place}, and on.', '走到{place}了，接着走。'),
  say('Next on the way: {place}.', '这一路要穿过{place}。'),
  say('{place}. Not far now, probably.', '到{place}了，大概不远了。'),
  say('{place} goes by. {name} does not stop.', '{name}路过{place}，没停脚。'),
  say('{name} crosses {place} and steps on no cracks.', '{name}穿过{place}，一条砖缝也没踩。'),
  say('{place}. Half the way, or a third.', '{place}，走了一半，也可能三分之一。'),
  say('A tune from somewhere follows {name} through {place}.', '不知哪儿飘来一段曲子，跟着{name}走过了{place}。'),
  say('{place}. A shoelace asks for attention.', '走到{place}，鞋带松了，系一下。'),
  say(
    '{name} makes way for a pigeon. {place} is wide enough for two.',
    '{name}给鸽子让了路，{place}够宽，走得下两位。',
  ),
  say('{place}. Somebody is frying onions.', '{place}，有人在炒洋葱。'),
  say(
    '{name} thinks of something in {place} and forgets it at the corner.',
    '{name}在{place}想起一件事，到拐角又忘了。',
  ),
  say('{place}. {name} is making good time.', '{place}到了，{name}走得挺快。'),
  say('Through {place}, with one eye on the sky.', '穿过{place}，顺便看了一眼天。'),
  say('{place}. {name} nods to nobody in particular.', '在{place}，{name}冲着空气点了点头。'),
  say('{place}. Two dogs stop to discuss {name}.', '{place}，两条狗停下来，议论了{name}几句。'),
  say(
    '{name} holds a gate in {place} for one person. Nine come through.',
    '{name}在{place}替一个人扶了下门，出来了九个。',
  ),
  say('In {place} somebody practises the trumpet. The trumpet is winning.', '{place}有人在练小号，目前小号占上风。'),
  say('{name} picks up a coin in {place}. It is a button.', '{name}在{place}捡到一枚硬币，细看是颗纽扣。'),
  say('{place}. A cat on a wall lets {name} pass.', '{place}，墙头的猫准许{name}通过。'),
  say('A song comes back to {name} in {place}, all but the words.', '走到{place}，{name}想起一首歌，就差歌词了。'),
  say(
    '{place}. Somebody asks {name} the way, and turns out to know it better.',
    '{place}有人向{name}问路，聊着聊着，人家更熟。',
  ),
  say('{name} tries the other side of {place}. Also nice.', '{name}换到{place}的另一边走，也不错。'),
  say('A leaf overtakes {name} in {place}.', '在{place}，一片叶子超过了{name}。'),
  say('{place}. Somebody has swept, and {name} walks more politely.', '{place}刚扫过地，{name}走路都客气了些。'),
  say('{place}. Behind some window somebody laughs for a long time.', '{place}，不知哪扇窗后面，有人笑了好一阵。'),
  say(
    '{name} steps aside for a ladder in {place}. It has a man at each end.',
    '{name}在{place}给一架梯子让路，梯子两头各长着一个人。',
  ),
  say(
    '{name} counts steps through {place}, and lets it be at a hundred.',
    '{name}数着步子穿过{place}，数到一百就算了。',
  ),
  say('{place}. A bicycle bell, then an apology.', '{place}，先是一声车铃，再是一声对不起。'),
  say("Somebody in {place} has {name}'s coat on. It suits them, too.", '{place}有人跟{name}撞了衫，人家穿着也好看。'),
  say(
    '{place}. {name} reads a notice about a lost glove, and checks both hands.',
    '{place}贴着寻手套的启事，{name}看了看自己的两只手。',
  ),
]

/**
 * Sentences for the story of a resident who crosses the city. The resident must always be on foot in them, because the
 * client's scene shows it walking.
 */
export const ACROSS_TOWN: Pair[] = [
  say('Across the city on foot. The shoes have views on it.', '穿城走过去，鞋子有话要说。'),
  say('{name} overtakes a bus that is waiting for its driver.', '{name}超过了一辆还在等司机的公交车。'),
  say('From one district into the next. Even the kerbs are different.', '从一个街区走进另一个街区，连路沿都不一样。'),
  say('A long way, and {name} takes the side with the shop windows.', '路挺长，{name}挑了有橱窗的那一边走。'),
  say('{name} counts lamp posts, and loses count at a dog.', '{name}数着路灯，数到一只狗就乱了。'),
  say('The city is larger than it looks from a sofa.', '这座城，比坐在沙发上想的要大。'),
  say(
    '{name} walks in step with a stranger for a while. Both pretend not to.',
    '{name}和陌生人走出了同样的步子，两人都装作没有。',
  ),
  say('Three streets, two bridges, one stone in the shoe.', '三条街，两座桥，鞋里一颗石子。'),
  say('{name} knows a short cut. So does everybody else, it seems.', '{name}知道一条近路，看来大家都知道。'),
  say('The kerb, the crossing, the kerb. {name} gets into the rhythm.', '路沿，路口，路沿，{name}走出了节奏。'),
  say(
    'A removal van goes the same way, and they keep meeting at the lights.',
    '有辆搬家车也往那边去，{name}跟它每个红灯都能碰上。',
  ),
  say('{name} could have taken the bus, and tells the bus so.', '{name}本来可以坐公交，还跟公交解释了一下。'),
  say('Somewhere in the middle the smell of bread gives way to the smell of rope.', '走到半路，面包味换成了绳子味。'),
]

/**
 * Ends a walk that `SETTING_OUT` began, and so always names the `{place}` reached. The lines
 * presume that the resident has been there before ("just where it always is"); a first visit has
 * `FIRST_ARRIVALS`, and the way home `HOMECOMINGS`. They say nothing about what the resident came
 * for, so any activity can follow.
 */
export const ARRIVALS: Pair[] = [
  say('Here it is: {place}.', '{place}到了。'),
  say('{place}, at last.', '总算到了{place}。'),
  say('{place}, just where it always is.', '{place}，还是老样子。'),
  say('{place}, sooner than expected.', '比预想的早，{place}到了。'),
  say('That was the walking part. {place}.', '路走完了，{place}到了。'),
  say('{name} catches a breath and looks round: {place}.', '{name}喘口气，四下看看：{place}。'),
  say('{place}. Somebody waves, perhaps at somebody else.', '{place}到了，有人挥手，也许是跟别人挥的。'),
  say('{name} is here, and so is {place}.', '{name}到了，{place}也还在。'),
]

/** For newcomers on their tour, who don't know the way yet. */
export const FIRST_STEPS: Pair[] = [
  say('{name} sets off, reading every street sign.', '{name}出发了，每块路牌都要念一遍。'),
  say('Left, no, the other left.', '往左，不对，另一个左。'),
  say('{name} tries to walk like somebody who lives here.', '{name}努力走得像个本地人。'),
  say('It is "just round the corner", like everything here.', '据说“拐个弯就到”，这儿哪儿都是拐个弯就到。'),
  say('{name} asks the way, nods, and forgets all after "left".', '{name}问了路，连连点头，只记住一个“往左”。'),
  say('The map makes more sense upside down.', '地图倒过来拿，反而看懂了。'),
  say('{name} follows somebody who seems to know the way.', '{name}跟上了一个看着像认路的人。'),
  say('A short cut! It is a little longer.', '抄了条近路，稍微远了一点。'),
  say('That is the same postbox as before.', '这个邮筒，刚才好像见过。'),
  say('{name} counts the corners, for the way back.', '{name}数着路口走，回来好认。'),
  say('A dog on a wall watches the newcomer go by.', '墙头有只狗，目送新来的走过。'),
]

/**
 * The end of a walk that opened with `FIRST_STEPS`. All of these contain `{place}`, and they lean
 * on things that are true only once per place: the comparison with the map, the sign over the
 * door, the surprise at the size. Used on a second visit, "So this is {place}." would contradict
 * the story. In several lines `{name}` and `{place}` stand together in an order that differs
 * between the languages, so each must be filled by its own key and not by position.
 */
export const FIRST_ARRIVALS: Pair[] = [
  say('So this is {place}.', '原来这就是{place}。'),
  say('{place}, at the first attempt!', '{place}，一次就找对了！'),
  say('{place}. It looked smaller on the map.', '{place}，比地图上看着大。'),
  say('{place}, says the sign. That settles it.', '牌子上写着{place}，那就错不了。'),
  say('{name} walks past, stops, and comes back: {place}.', '{name}走过了头，又退回来：{place}。'),
  say('{place}. One more dot on the map is a real place.', '{place}到了，地图上又有一个点成了真的。'),
  say('Here it is: {place}, just where everybody said.', '{place}，还真在大家说的那个地方。'),
  say('{place}! {name} had pictured it with more pigeons.', '{place}！{name}还以为鸽子会更多。'),
  say('One wrong turn, two right ones: {place}.', '拐错一次，拐对两次，{place}到了。'),
  say('{name} asks if this is {place}. It is. It says so above.', '{name}问这是不是{place}。是的，头顶上写着呢。'),
  say('{place}. Nobody stares. {name} is a little disappointed.', '{place}到了，没人盯着看，{name}有点失望。'),
  say('{name} has found {place}, or the other way round.', '{name}找到了{place}，也可能是反过来。'),
  say('{place} is as far as people said, plus a bit.', '{place}跟大家说的一样远，再多一点点。'),
  say('{place}. {name} says "oh" and means it.', '到了{place}，{name}说了声“哦”，是真心的。'),
  say('{place}. {name} means to look as if it were the hundredth time.', '{place}到了，{name}打算装作来过一百次。'),
  say('{name} compares {place} with the map. The map loses.', '{name}拿{place}跟地图比了比，地图输了。'),
]

/**
 * Replaces `ARRIVALS` when the goal is the resident's own home. The place is never given as
 * `{place}`, because "Home" or the key and the shoes already say it. The details match those of
 * `AT_HOME`, a flat up some stairs, so that a line from there can follow without a break.
 */
export const HOMECOMINGS: Pair[] = [
  say('Home. The key only sticks a little.', '到家了，钥匙只卡了一下。'),
  say('Shoes off.', '进门，脱鞋。'),
  say('{name} shuts the door with one heel.', '{name}用脚后跟带上了门。'),
  say('Home, and everything is where it was dropped.', '到家了，东西都还在随手放下的地方。'),
  say('{name} says hello to the flat. The fridge hums back.', '{name}跟屋子打了声招呼，冰箱嗡嗡地应了。'),
  say('The stairs, the door, a long sigh.', '上楼，开门，长长舒了口气。'),
]
