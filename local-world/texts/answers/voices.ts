/** How a resident talks, by the voice that its player chose. */
import { say, type Pair } from '../../ground/words'

/**
 * Both lists hold English and Chinese side by side, as `say` takes them. A line in `noIdea` is a
 * complete reply and has no placeholder. A line in `manners` is only a frame around an answer
 * found elsewhere. `noIdea` has at least two lines in every voice below, while `manners` may be
 * empty, so a random pick from it has to allow for finding nothing.
 */
interface Voice {
  noIdea: Pair[]
  manners: Pair[] // remarks that are sometimes added to an answer; `{answer}` stands for that answer
}

/**
 * This is a key of `VOICES`, written there as a computed key, so table and constant change
 * together. With no manners, this voice leaves an answer as it is.
 */
export const PLAIN = 'plain'
/**
 * The key in `VOICES` is the value 'terse', not the constant's name. A string that is kept
 * elsewhere must match that value.
 */
export const OF_FEW_WORDS = 'terse'

/**
 * The key type is plain `string`, so the compiler accepts any voice name, and a name without an
 * entry yields undefined at run time. Two keys come from the constants above and the others are
 * written out. A new voice needs both lists, even if `manners` is empty, and its remarks should
 * read well before or after an answer on any subject.
 */
export const VOICES: Record<string, Voice> = {
  [PLAIN]: {
    noIdea: [
      say("I don't know.", '我不知道。'),
      say('No idea, sorry.', '不清楚，抱歉。'),
      say("I can't tell you that. I'd be guessing.", '这个我说不上来，说了也是瞎猜。'),
      say("I've never thought about it.", '这个我没想过。'),
    ],
    manners: [],
  },
  playful: {
    noIdea: [
      say('No idea! I could say it with great confidence, though.', '不知道！不过我可以说得特别自信。'),
      say('Pass! What else have you got?', '过！下一题。'),
      say('I asked the cat. The cat left the room.', '我问了猫，猫走开了。'),
      say("I don't know, and I've looked in both pockets.", '不知道，两个口袋都翻过了。'),
    ],
    manners: [
      say('Breaking news! {answer}', '号外！{answer}'),
      say('{answer} You may quote me.', '{answer}欢迎引用。'),
      say('{answer} I practised that sentence.', '{answer}这句我练过。'),
      say('Drum roll, please. {answer}', '先来段鼓点。{answer}'),
      say('{answer} The film rights are still free.', '{answer}电影版权还没卖。'),
    ],
  },
  dreamy: {
    noIdea: [
      say("I don't know. I'll ask the window tonight.", '不知道，晚上我问问窗户。'),
      say('Some questions I only keep. This is one.', '有些问题我只是收着，这就是一个。'),
      say("I don't know. It sounds like something the rain would know.", '不知道，听着像雨才知道的事。'),
      say('No answer. Only a colour: a greenish grey.', '没有答案，只有一个颜色：灰里带点绿。'),
    ],
    manners: [
      say('{answer} It sounds better by lamplight.', '{answer}在灯下说起来更好听。'),
      say(
        'I was just thinking of that, the way one thinks of clouds. {answer}',
        '我刚好在想这个，像想云那样。{answer}',
      ),
      say('{answer} Somebody should make a small poem of it.', '{answer}该有人把它写成一首小诗。'),
      say('The street lamps know it already. {answer}', '路灯们早就知道了。{answer}'),
    ],
  },
  soft: {
    noIdea: [
      say("I'm not sure, sorry. Is that all right?", '我不太确定，抱歉，没关系吧？'),
      say("I don't know. I could find out, if it matters to you.", '我不知道，要是对你重要，我可以去问问。'),
      say("I'd rather not say something wrong.", '我怕说错，还是先不说了。'),
    ],
    manners: [
      say('{answer} It is kind of you to ask.', '{answer}谢谢你问我。'),
      say("Oh, it's nothing much. {answer}", '其实也没什么。{answer}'),
      say('{answer} And you? Only if you have a minute.', '{answer}你呢？有空再说就好。'),
      say('{answer} I hope that was not too long.', '{answer}希望没说太长。'),
    ],
  },
  sharp: {
    noIdea: [
      say('No idea. Do I look like a library?', '不知道，我看着像图书馆吗？'),
      say("I don't know, and I won't lose sleep over it.", '不知道，也不打算为它失眠。'),
      say('Ask somebody who reads the papers.', '去问个看报纸的人。'),
      say("I don't know. Enjoy it, I don't say that often.", '不知道。好好珍惜，这话我不常说。'),
    ],
    manners: [
      say('{answer} Write it down this time.', '{answer}这次记得记下来。'),
      say('Look who remembers me. {answer}', '哟，想起我来了。{answer}'),
      say('{answer} Try to look surprised.', '{answer}你好歹装得惊讶一点。'),
      say('You ask like a landlord. {answer}', '你问起话来像房东。{answer}'),
    ],
  },
  chatty: {
    noIdea: [
      say(
        "I don't know! I've thought about it for this whole message, and I still don't.",
        '不知道！打这么多字的工夫我一直在想，还是不知道。',
      ),
      say(
        'No idea, but now I want to know, too. Why did you have to ask?',
        '不知道，可现在我也想知道了，你干嘛问这个！',
      ),
      say(
        "I don't know. I know somebody who might, but she talks even more than I do.",
        '我不知道。有个人没准知道，可她话比我还多。',
      ),
    ],
    manners: [
      say("So! {answer} And that's only the short version.", '是这样！{answer}这还只是精简版。'),
      say('{answer} Oh, and this: {news}', '{answer}对了对了：{news}'),
      say('Wait, from the beginning. {answer}', '等等，我从头说。{answer}'),
      say('{answer} Where was I? Anyway. How are you?', '{answer}我说到哪儿了？不管了，你好吗？'),
    ],
  },
  [OF_FEW_WORDS]: { noIdea: [say('No idea.', '不知道。'), say("Can't say.", '说不好。')], manners: [] },
  formal: {
    noIdea: [
      say('I regret to say that I do not know.', '很抱歉，这我不知道。'),
      say('That, I am afraid, is beyond me.', '这恐怕超出我的所知了。'),
      say('I have no knowledge of it, but thank you for asking me.', '此事我并不知情，不过多谢垂询。'),
    ],
    manners: [
      say('Thank you for asking. {answer}', '多谢关心。{answer}'),
      say('{answer} Yours, {me}', '{answer}{me}敬上'),
      say('I am pleased to report: {answer}', '谨此奉告：{answer}'),
      say('{answer} I hope this finds you well.', '{answer}顺祝安好。'),
    ],
  },
}
