/** Texts about what comes up in a resident's day: news, notices, messages, resolutions and interruptions. */
import { say, type Pair } from '../../ground/words'

/**
 * Hearsay about another resident, `{who}`, not about the one whose story it appears in. The lines
 * avoid pronouns for `{who}`, so they suit anybody, and they must stay harmless, since the person
 * named did nothing of the kind in particular.
 */
export const GOSSIP: Pair[] = [
  say('{who} was seen apologising to a lamp post.', '有人看见{who}在向一根路灯道歉。'),
  say('{who} has bought a second umbrella, to keep the first company.', '{who}又买了把伞，说是给头一把做伴。'),
  say('{who} waved at somebody, who turned out to be a coat.', '{who}冲人挥了半天手，那是件大衣。'),
  say('{who} returned a library book from the year of the big snow.', '{who}还了本书，还是下大雪那年借的。'),
  say('{who} knows who feeds the heron, and is not telling.', '{who}知道是谁在喂那只灰鹤，就是不说。'),
]

/**
 * Unlike `GOSSIP`, these happen now and in plain sight, so `{who}` should be somebody who could
 * really be out in the street at that moment. Here too no pronoun refers to `{who}`.
 */
export const GLIMPSES: Pair[] = [
  say('{who} goes by with a very long loaf.', '{who}夹着一根很长的面包走过。'),
  say('{who} runs for the bus, and wins.', '{who}追公交车，追上了。'),
  say('{who} waves from across the street.', '{who}在街对面挥手。'),
  say('{who} walks by backwards, to finish a conversation.', '{who}倒着走过去，话还没说完。'),
  say('{who} carries a lamp home, and switches it on to see the steps.', '{who}搬了盏灯回家，顺手点亮照了照台阶。'),
  say('{who} stops to let a snail cross, and looks at the time.', '{who}停下来等一只蜗牛过路，还看了看表。'),
  say('{who} tries a door that says "pull", several times.', '门上写着“拉”，{who}推了好几回。'),
]

/**
 * Messages in the sender's own voice, complete as they stand: no placeholders and no signature.
 * The sender has to be shown beside the text, and should be somebody who could live close by.
 */
export const TEXTS: Pair[] = [
  say('The bins go out on Tuesdays. The heron knows, so use the lid.', '周二收垃圾。那只灰鹤也知道，记得盖盖子。'),
  say('Is that your cat on my balcony? No hurry, we get on.', '我阳台上那只是你的猫吗？不急，我们处得挺好。'),
  say('I made too much soup again. Bring a pot.', '汤又煮多了，带个锅来。'),
  say('A parcel of yours is with me. It rattles.', '你有个包裹在我这儿，晃着有响。'),
  say('The pool is warm today. Warmer. Less cold.', '今天泳池挺暖和。比较暖和。没那么冷。'),
  say('Sorry, that was meant for my mother.', '不好意思，刚才那条是发给我妈的。'),
  say('Look out of the window, quick: the sky!', '快看窗外，那个天！'),
]

/**
 * A title and its text belong together. Each text marks one phrase with double asterisks, in both
 * languages, as **racing** and **跑得飞快** do; a display that doesn't turn them into emphasis would
 * show the asterisks.
 */
export const BULLETINS: [title: Pair, text: Pair][] = [
  [
    say('The town clock', '钟楼通知'),
    say(
      'The minute hand of the town clock is **racing** again, and the hour hand refuses to follow. The council has voted to leave it: nobody is late any more.',
      '钟楼的分针又**跑得飞快**，时针说什么也不肯跟。市里决定不修了，反正谁也不算迟到。',
    ),
  ],
  [
    say('Lost and found', '失物招领'),
    say(
      'Found on the number 3 bus: one glove, a tuba and a **polite tortoise**. Owners may call at the library.',
      '三路公交车上捡到：手套一只、大号一把、**很有礼貌的乌龟**一只。请失主到图书馆认领。',
    ),
  ],
  [
    say('Concerning the ducks', '关于鸭子'),
    say(
      'The ducks of Forest Park **have been fed**, whatever they may tell you.',
      '森林公园的鸭子**已经喂过了**，不管它们怎么跟你说。',
    ),
  ],
]

/** Texts of the notices that bring a restaurant's daily report to its owner. */
export const SHOP_REPORT_NOTICES: Pair[] = [
  say('The books, with a thumbprint of soy sauce.', '账本送来了，上面有个酱油指印。'),
  say('The books. Somebody has drawn a fish in the margin.', '账本送来了，空白处画了条鱼。'),
  say('The books came folded into a boat. Unfolded, they add up.', '账本是折成小船送来的，拆开一看，数目对得上。'),
  say("The books, wrapped in last week's menu.", '账本来了，拿上周的菜单包着。'),
]

/**
 * Events that the whole city can notice at once. They have no placeholders, so the same line can
 * go into everybody's story unchanged.
 */
export const HAPPENINGS: Pair[] = [
  say('A red balloon crosses the whole sky without meeting anybody.', '一只红气球穿过整片天空，谁也没碰上。'),
  say('All over the city the lights blink once. Everybody says "oh".', '全城的灯眨了一下眼，大家齐声说了句“哦”。'),
  say(
    'Far off a brass band is practising. It gets as far as the hard bit.',
    '远处有支铜管乐队在排练，一到难的地方就停。',
  ),
  say('The town clock strikes one too many. Nobody gives it back.', '钟楼多敲了一下，谁也没退回去。'),
  say('Every dog in the city barks at once, and then denies it.', '全城的狗一起叫了一声，然后都不承认。'),
  say(
    'A paper plane lands in the courtyard. On it is half a shopping list.',
    '一架纸飞机落进院子，上面是半张购物清单。',
  ),
]

/**
 * A resolution and the thought behind it. Only the first half has `{name}`; the second is the
 * resident thinking and makes sense only after its own first half, so the two must be picked as
 * one: "It has gone well so far." explains nothing else.
 */
export const RESOLVES: [what: Pair, why: Pair][] = [
  [
    say('{name} decides to learn the name of everybody in the house.', '{name}决定记住楼里每个人的名字。'),
    say('"Hello, you" will not last the month.', '总不能一直“哎，那谁”下去。'),
  ],
  [
    say('{name} resolves to say yes to the next strange idea.', '{name}决定，下一个怪主意一定答应。'),
    say('It has gone well so far.', '到目前为止都挺好。'),
  ],
  [
    say('{name} will ring home on Sunday.', '{name}打算周日给家里打个电话。'),
    say('For once there is something to tell.', '这回总算有的可说了。'),
  ],
]

/** Notices that a resident gets during an activity, each with the resident's thought about the notice. */
export const SECOND_THOUGHTS: [title: Pair, notice: Pair, thought: Pair][] = [
  [
    say('From the caretaker', '物业通知'),
    say('Your name is on the letter box now. It is nearly spelled right.', '你的名字已经贴上信箱了，基本没写错。'),
    say("Then I really live here. I'll finish this first.", '那我真算住下了。先把手头的做完。'),
  ],
  [
    say('From the caretaker', '物业通知'),
    say('A parcel is waiting in the hall. It ticks, but cheerfully.', '楼道里有你的包裹，滴答作响，但听着挺欢快。'),
    say('The kitchen timer, at last. It can wait.', '厨房定时器总算到了，让它先等着。'),
  ],
]

/** Short talks with a stranger, who says the first line. */
export const PASSING_WORDS: Pair[][] = [
  [
    say('Excuse me, are you from here?', '请问，你是本地人吗？'),
    say('I think I am, yes.', '我想……是的。'),
    say('Lucky you. Which way is the sea?', '真好。海在哪边？'),
  ],
  [
    say('Have you seen a small dog? Looks guilty?', '看见一只小狗没有？一脸心虚的那种。'),
    say('With a sausage? That way.', '叼着香肠的？往那边去了。'),
  ],
]

/**
 * For an outdoor activity that the weather cuts short. The first line speaks of drops, so it suits
 * rain but not snow.
 */
export const RAINED_OFF: Pair[] = [
  say('A drop, then all its relations. {name} runs for it.', '先来了一滴，接着它全家都来了，{name}拔腿就跑。'),
  say('The sky has other plans. {name} gives in.', '老天另有安排，{name}只好作罢。'),
]

/**
 * A single text and not a list, so it is used directly, without a pick. `{host}` is the one who
 * calls the resident away from its activity.
 */
export const CALLED_AWAY = say('{host} is asking. This can wait.', '{host}在叫，这个先放一放。')

/**
 * Answers for somebody who was asked along and doesn't come. `{who}` is the person declining, and
 * both excuses place that person at home. The invitation itself isn't mentioned, so they fit any
 * plan.
 */
export const EXCUSES: Pair[] = [
  say('{who} would love to, but has something in the oven.', '{who}很想来，可烤箱里还有东西。'),
  say('{who} has just got comfortable, and sends love.', '{who}刚躺舒服，心意到了。'),
]
