/** What a resident writes back to its player. */
import { say, type Pair } from '../words'

/**
 * One subject with the answers that suit it. Since an earlier topic wins, its place in the list
 * matters as much as its pattern: "Shall we have lunch?" touches both the food topic and the
 * question mark, and gets a food answer because food stands first.
 */
interface Topic {
  /**
   * The English words sit between `\b` marks, so that "hi" isn't found inside "this". The Chinese
   * ones stay outside them, because `\b` sees no word edge between Chinese characters. Without the
   * `g` flag a pattern keeps no position between tests. The empty pattern of the last topic
   * matches anything, so a topic placed after it would never be reached.
   */
  about: RegExp // in either language
  replies: Pair[]
}

/**
 * The first topic that a remark touches gives the answer; the last one touches every message. What it is asked about its
 * own life stands in own-life.ts, and `readings/own-life.ts` knows the words in braces.
 */
export const TOPICS: Topic[] = [
  {
    about: /\b(love|miss|hug|proud|dear)\b|爱你|想你|抱抱|喜欢你|骄傲/i,
    replies: [
      say('I read that twice. Thank you.', '我看了两遍，谢谢你。'),
      say('You have a way of writing just when I need it.', '你总在我需要的时候发消息来。'),
      say("Now I'm smiling at my phone and people stare.", '我对着手机傻笑，别人都在看我。'),
      say("I'll keep that one for a rainy day.", '这句我留着，下雨天再拿出来看。'),
    ],
  },
  {
    about: /\b(bye|good ?night|sleep well)\b|晚安|再见|拜拜/i,
    replies: [
      say("Good night. I'll leave the lamp on for a bit.", '晚安，我再留会儿灯。'),
      say('Until tomorrow, then. Sleep well.', '那明天见，好好睡。'),
      say('Sleep well. If you dream of a staircase, say hello.', '好好睡。要是梦见一段楼梯，替我打个招呼。'),
    ],
  },
  {
    about: /\b(sorry|sad|tired|worried|bad day|cry|lonely)\b|难过|好累|累了|伤心|担心|对不起|哭|孤单/i,
    replies: [
      say("Sit down for a minute. I'll sit here, you sit there.", '坐一会儿吧，我坐这头，你坐那头。'),
      say('Some days are only good for soup. Have soup.', '有些日子只适合喝汤，去喝碗汤吧。'),
      say("I'm {where}, and I'm thinking of you.", '我在{where}，心里惦记着你。'),
    ],
  },
  {
    about: /\b(hi|hello|hey|good (morning|evening|day))\b|你好|您好|嗨|早上好|早安|晚上好/i,
    replies: [
      say("Oh, it's you! I'm {doing}.", '呀，是你！我{doing}。'),
      say('Hello! You caught me {doing}.', '你好呀！我{doing}呢。'),
      say('Hello, you. It is {weather} here, and better now.', '你好呀，这儿{weather}，现在更好了。'),
    ],
  },
  {
    about: /\b(eat|eaten|food|hungry|dinner|lunch|breakfast|cook)\b|吃饭|吃了|饿|早饭|午饭|晚饭|做饭|好吃/i,
    replies: [
      say('Food! I think about it more than I admit.', '吃的！我惦记得比嘴上说的多。'),
      say("I'll eat something warm, I promise.", '我会吃点热乎的，说到做到。'),
      say('The Blue Bowl has pumpkin curry. I would cross a river for it.', '蓝碗有南瓜咖喱，隔条河我也去。'),
    ],
  },
  {
    about: /\b(go|visit|walk|meet|talk to|should|try|please)\b|去|试试|见见|应该|请你/i,
    replies: [
      say("I'll think about it. That's a yes with shoes on.", '我考虑一下，也就是穿好鞋的“好”。'),
      say("That's a thought. I'm {doing}, but later, maybe.", '有道理。我这会儿{doing}，晚点也许可以。'),
      say('You make it sound easy. Maybe it is.', '你说得真轻松，也许真的不难。'),
    ],
  },
  {
    about: /[?？]|吗/,
    replies: [
      say("Good question. I'll carry it around for a while.", '好问题，我先揣在兜里想想。'),
      say('I think better after dinner. Ask me again then.', '吃过晚饭我脑子好使，到时再问我一次。'),
      say('Honestly? It changes with the weather.', '说实话？这得看天气。'),
      say("I'd have to ask {friend}. I'll tell you.", '这得问问{friend}，问到了告诉你。'),
    ],
  },
  {
    about: /(?:)/,
    replies: [
      say("I like it when you write. I'm {doing}, in case you wondered.", '喜欢收到你的消息。顺便说，我{doing}。'),
      say('Ha! I told nobody, but I laughed.', '哈！没告诉别人，但我笑了。'),
      say("I'll remember that. I write the good ones down.", '我记住了，好话我都会写下来。'),
      say('Then I know. Thank you for telling me.', '知道了，谢谢你告诉我。'),
      say("Here's one from me: {news}", '那我也说一件：{news}'),
      say("I'll tell {friend} you said that.", '我要告诉{friend}，你这么说过。'),
    ],
  },
]

/**
 * Phrased to follow "It is" in English, as in "It is {weather} here", hence "raining" and not
 * "rain". The keys are the same five as in `WEATHER_NEWS`; no shared type ties them together, so a
 * new kind of weather has to be added to both.
 */
export const WEATHER_WORDS = {
  sunny: say('sunny', '大晴天'),
  cloudy: say('cloudy', '多云'),
  rainy: say('raining', '在下雨'),
  stormy: say('pouring, with thunder', '又打雷又下暴雨'),
  snowy: say('snowing', '在下雪'),
}

/** Told to everybody when the sky changes. */
export const WEATHER_NEWS = {
  sunny: say('The clouds have moved on. A clear sky over the whole city.', '云散了，全城放晴。'),
  cloudy: say('Clouds are coming in. It should stay dry for now.', '云多了起来，暂时不会下雨。'),
  rainy: say('Rain has set in. Take an umbrella if you go out.', '下雨了，出门记得带伞。'),
  stormy: say('A storm is overhead. The umbrellas are losing.', '暴雨来了，雨伞节节败退。'),
  snowy: say('Snow! The whole city has lowered its voice.', '下雪了！整座城都放轻了声音。'),
}

/**
 * Grouped by part of the day. These are bare words and not sentences, without a capital or a full
 * stop, so they can stand inside other text. Which hours count as early or late isn't decided
 * here.
 */
export const MOODS = {
  early: [say('sleepy', '犯困'), say('fresh', '清爽'), say('hopeful', '满怀期待')],
  day: [say('calm', '平静'), say('curious', '好奇'), say('cheerful', '开心'), say('busy', '忙碌')],
  late: [say('content', '满足'), say('tired in a good way', '累得舒服'), say('thoughtful', '若有所思')],
}
