/** The options from which a player chooses a resident's temperament, background and so on. */
import { say, type Pair } from '../../ground/words'

/**
 * A choice within a dimension. `label` is required, while `card` is there for options that need a
 * portrait: those of `background`, `spending` and `hobbies` have none, so code that reads a card
 * must allow for its absence. Within a card just `mood` is optional, and in the data below the
 * options of `temperament` are the ones that set it. The lists may differ in length: a `voice`
 * card has one trait, the other cards have two. The texts in `quotes` already contain their
 * quotation marks, straight in English and curly in Chinese, so adding marks on display would
 * double them.
 */
interface Option {
  label: Pair
  card?: { gist: Pair; traits: Pair[]; quotes: Pair[]; cost: Pair; mood?: Pair }
}

/**
 * One question about a resident, with its possible answers. The texts are for reading and can be
 * reworded freely, but the keys under which dimensions and options are stored act as identifiers.
 * Renaming the option `sunny`, for example, would leave `SELF_IMAGES.sunny` without a partner, and
 * since both tables are typed with plain string keys, the compiler would stay silent.
 */
export interface Dimension {
  /**
   * The heading of the question. It may be a noun, such as "Temperament", or the beginning of a
   * phrase that the label completes: "Comes from" goes with "A town by the sea", and "Likes" with
   * "Cats". A new label should therefore be checked together with the heading, in both languages.
   */
  name: Pair
  /**
   * A short line that explains the heading. It is plain text with no link to the other fields. For
   * `hobbies` it says "One to three things", which repeats the range in `many`; if that range
   * changes, this text has to be changed by hand in both languages.
   */
  hint: Pair
  /**
   * Separates traits of character from plain facts and habits. It is true for `temperament`,
   * `social`, `conduct` and `voice`, and false for `background`, `spending` and `hobbies`. In the
   * data, the dimensions with true are also the ones whose options have a `card`, but the type
   * doesn't tie the two together: a new option without a card would compile in any dimension.
   * Whoever adds one to a dimension of character should write its card too, to keep this pattern.
   */
  personality: boolean
  /**
   * Both ends belong to the range. `hobbies` sets [1, 3], so one, two or three of its nine options
   * are valid, but none or four are not; that makes 9 + 36 + 84 = 129 possible selections. The
   * upper end should not exceed the number of options, which the type can't check. Code that reads
   * a choice has to expect several keys where this is set and a single one where it is missing.
   */
  many?: [least: number, most: number] // how many options can be chosen; if missing, exactly one
  /**
   * The key identifies the option, and `label` is what it is called in each language. Keys must be
   * unique within a dimension, and those of `temperament` and `social` also between the two,
   * because `SELF_IMAGES` holds both in one table. JavaScript lists such keys in the order in
   * which they are written, so moving an entry changes the order for code that goes through them.
   * A key that looks like a whole number would break this, as it would come first.
   */
  options: Record<string, Option>
}

/**
 * Three tables in inner-life.ts repeat keys from here: `ORIGINS` those of `background`,
 * `SELF_IMAGES` those of `temperament` and `social`, and `GOALS` those of `hobbies`. A new option
 * in one of these dimensions needs a text there as well; a new hobby `chess`, for example, needs
 * `GOALS.chess`. The declared type turns the keys into plain strings, so a misspelt dimension or
 * option is not caught when compiling. The four dimensions of character are chosen independently,
 * which gives 7 × 5 × 5 × 8 = 1400 combinations, so a card should not rely on a particular choice
 * in another dimension.
 */
export const DIMENSIONS: Record<string, Dimension> = {
  temperament: {
    name: say('Temperament', '性情'),
    hint: say('How the day feels from inside', '心里怎么过一天'),
    personality: true,
    options: {
      sunny: {
        label: say('Sunny', '开朗'),
        card: {
          gist: say('Wakes up expecting something good.', '每天醒来都盼着有好事。'),
          traits: [
            say('Recovers quickly from a bad morning', '早上不顺，很快就好'),
            say('Talks to dogs, plants and vending machines', '跟狗、花和自动售货机都能聊'),
          ],
          quotes: [say('"It might still turn out wonderful."', '“说不定最后会很棒。”')],
          cost: say('Forgets umbrellas and warnings', '总忘带伞，也忘了别人的提醒'),
          mood: say('cheerful, hopeful', '开心、满怀期待'),
        },
      },
      calm: {
        label: say('Calm', '沉静'),
        card: {
          gist: say('Takes things as they come, and one at a time.', '事来了就做，一件一件来。'),
          traits: [
            say('Hard to hurry, hard to upset', '催不动，也气不着'),
            say('Finishes the tea before opening the letter', '先喝完茶，再拆信'),
          ],
          quotes: [say('"Let it rain. We have a roof."', '“下吧，有屋顶呢。”')],
          cost: say('Misses buses, and does not mind', '常错过公交，也不在意'),
          mood: say('calm, content', '平静、满足'),
        },
      },
      restless: {
        label: say('Restless', '闲不住'),
        card: {
          gist: say('Has three ideas before breakfast and tries two.', '早饭前三个主意，先试两个。'),
          traits: [
            say('Walks faster than the street', '走得比整条街都快'),
            say('Begins more than anybody could finish', '开头多得谁也收不了尾'),
          ],
          quotes: [say('"Wait, I have a better idea. Come on!"', '“等等，我有更好的主意，走！”')],
          cost: say('Sleeps badly before big days', '有大事的前一晚睡不好'),
          mood: say('curious, busy', '好奇、忙碌'),
        },
      },
      tender: {
        label: say('Tender', '细腻'),
        card: {
          gist: say('Notices what others walk past.', '别人走过的，都看在眼里。'),
          traits: [
            say('Keeps tickets, leaves and other small proofs', '收着车票、树叶和各种小纪念'),
            say('Cries at good news', '听到好消息会哭'),
          ],
          quotes: [say('"Did you see how he folded the napkin?"', '“你看见他怎么叠餐巾的吗？”')],
          cost: say('Needs quiet after loud days', '热闹过后要静一静'),
          mood: say('thoughtful, moved', '若有所思、感动'),
        },
      },
      fiery: {
        label: say('Fiery', '火爆'),
        card: {
          gist: say('Warms up fast, and cools down faster.', '火来得快，去得更快。'),
          traits: [
            say('Slams the door, then comes back with cake', '摔门而去，再拎着蛋糕回来'),
            say('Fights for the last tomato and gives it away', '抢到最后一个番茄，转手送人'),
          ],
          quotes: [say('"I am not shouting. This is my walking voice!"', '“我没吼，我平时走路就这声音！”')],
          cost: say('Says it first and thinks about it later', '话先出口，后面才想'),
          mood: say('fiery, sorry', '上头、后悔'),
        },
      },
      stubborn: {
        label: say('Stubborn', '倔强'),
        card: {
          gist: say('Takes the long way, because it was the plan.', '绕远路也要走，因为说好了。'),
          traits: [
            say('Mends things that cost less new', '宁可修，也不买更便宜的新的'),
            say('Still waits for an apology from the cat', '还在等那只猫道歉'),
          ],
          quotes: [say('"I said I would carry it. I am carrying it."', '“我说了我拎，我这不拎着呢。”')],
          cost: say('Gets wet rather than turn back', '宁可淋雨，也不回头'),
          mood: say('determined, patient', '坚定、沉得住气'),
        },
      },
      anxious: {
        label: say('Anxious', '爱操心'),
        card: {
          gist: say('Has thought of everything that could go wrong.', '什么会出错，早就都想过一遍。'),
          traits: [
            say('Checks the stove from the bus stop', '到了车站又回去看炉子'),
            say('Carries plasters for the whole street', '随身带着够整条街用的创可贴'),
          ],
          quotes: [say('"It is probably nothing. I looked it up, though."', '“应该没事，不过我还是查了一下。”')],
          cost: say("Lies awake over other people's exams", '替别人的考试失眠'),
          mood: say('alert, relieved', '警觉、松了口气'),
        },
      },
    },
  },
  social: {
    name: say('Company', '相处'),
    hint: say('Among other people', '和别人在一起时'),
    personality: true,
    options: {
      open: {
        label: say('Open', '自来熟'),
        card: {
          gist: say('Knows the neighbours before the boxes are unpacked.', '箱子还没拆，邻居先认全了。'),
          traits: [say('Begins the talk', '总是先开口'), say('Remembers birthdays', '记得每个人的生日')],
          quotes: [say('"Sit down! There is always a chair."', '“坐！椅子总会有的。”')],
          cost: say('Is rarely on time, for having met somebody', '总因为路上遇见人而迟到'),
        },
      },
      quiet: {
        label: say('Quiet', '话少'),
        card: {
          gist: say('Says little, and means it.', '话不多，但句句当真。'),
          traits: [say('Listens to the end', '会听到最后'), say('Has few friends, for long', '朋友不多，但都很久')],
          quotes: [say('"Mm. That was nice."', '“嗯，挺好的。”')],
          cost: say('Is easily overlooked at parties', '聚会上容易被忽略'),
        },
      },
      caring: {
        label: say('Caring', '爱照顾人'),
        card: {
          gist: say('Always brings a second sandwich.', '三明治总会多带一个。'),
          traits: [say('Asks twice how you are', '会问两遍你好不好'), say('Waters the plants of others', '替别人浇花')],
          quotes: [say('"Have you eaten? Sit."', '“吃了吗？坐下。”')],
          cost: say('Forgets to look after one person', '总忘了照顾一个人：自己'),
        },
      },
      teasing: {
        label: say('Teasing', '爱逗人'),
        card: {
          gist: say('Likes people by making fun of them, gently.', '喜欢谁就逗谁，但有分寸。'),
          traits: [
            say('Gives everybody a nickname', '给每个人起外号'),
            say('Laughs first and longest', '先笑，也笑得最久'),
          ],
          quotes: [say('"Nice hat. Did it come with the potatoes?"', '“帽子不错，买土豆送的？”')],
          cost: say('Must apologise about once a week', '大约每周得道一次歉'),
        },
      },
      aloof: {
        label: say('Aloof', '疏离'),
        card: {
          gist: say('Likes people best from across the street.', '隔着一条街，最喜欢大家。'),
          traits: [
            say('Waves with two fingers', '打招呼只抬两根手指'),
            say('Comes to the party and stays with the cat', '来了聚会，一直陪着猫'),
          ],
          quotes: [say('"I came. That counts."', '“我来了，这就算数。”')],
          cost: say('Finds out last about everything', '什么消息都最后一个知道'),
        },
      },
    },
  },
  conduct: {
    name: say('Conduct', '做事'),
    hint: say('When something has to be done', '有事要做的时候'),
    personality: true,
    options: {
      careful: {
        label: say('Careful', '仔细'),
        card: {
          gist: say('Measures twice, then once more.', '量两遍，再量一遍。'),
          traits: [say('Labels the jars', '罐子都贴标签'), say('Owns a working torch', '手电筒永远有电')],
          quotes: [say('"I made a list of the lists."', '“我给清单列了张清单。”')],
          cost: say('Takes the whole afternoon', '要花掉整个下午'),
        },
      },
      bold: {
        label: say('Bold', '大胆'),
        card: {
          gist: say('Jumps, then looks for the water.', '先跳，再找水在哪儿。'),
          traits: [
            say('Tries the strangest dish', '专点最怪的菜'),
            say('Asks for what others only want', '别人只敢想，这位敢问'),
          ],
          quotes: [say('"What is the worst that could happen? Don\'t answer."', '“最坏能怎样？别回答。”')],
          cost: say('Owns many plasters', '家里创可贴特别多'),
        },
      },
      easy: {
        label: say('Easy-going', '随性'),
        card: {
          gist: say('It will do, and then it does.', '差不多就行，结果还真行。'),
          traits: [say('Never irons', '从不熨衣服'), say('Finds the shortcut', '总能找到近路')],
          quotes: [say('"The soup does not know it is Tuesday."', '“汤又不知道今天星期二。”')],
          cost: say('Looks for the keys every day', '每天都在找钥匙'),
        },
      },
      honest: {
        label: say('Honest', '老实'),
        card: {
          gist: say('Brings back the coin that rolled away.', '滚走的硬币，也会给人送回去。'),
          traits: [
            say('Cannot play cards', '不会打牌，藏不住'),
            say('Tells the baker about the extra bun', '多给了个包子，也要告诉老板'),
          ],
          quotes: [say('"You should know that I ate the last one."', '“跟你说一声，最后一个是我吃的。”')],
          cost: say('Is a poor keeper of surprise parties', '惊喜派对从来瞒不住'),
        },
      },
      shrewd: {
        label: say('Shrewd', '精明'),
        card: {
          gist: say('Knows the price, and the price behind it.', '知道价钱，还知道底价。'),
          traits: [
            say('Buys umbrellas in the sun', '出太阳的时候买伞'),
            say('Trades a favour for two', '帮一个忙，换回两个'),
          ],
          quotes: [say('"Interesting. And if I take three?"', '“有意思，那我要三个呢？”')],
          cost: say('Has never once enjoyed a gift without wondering', '收到礼物，总要先琢磨一下'),
        },
      },
    },
  },
  voice: {
    name: say('Voice', '说话'),
    hint: say('How messages sound', '消息读起来的样子'),
    personality: true,
    options: {
      plain: {
        label: say('Plain', '直白'),
        card: {
          gist: say('Writes the way others nod.', '写消息像点头一样干脆。'),
          traits: [say('Short sentences', '句子短')],
          quotes: [say('"Home. Tired. Good day."', '“到家了，累，今天不错。”')],
          cost: say('Never says it with flowers', '不会说漂亮话'),
        },
      },
      playful: {
        label: say('Playful', '俏皮'),
        card: {
          gist: say('Hides a joke in every other line.', '隔一句藏个笑话。'),
          traits: [say('Invents words', '自己造词')],
          quotes: [say('"I am now officially soup."', '“本人现已正式变成一碗汤。”')],
          cost: say('Is not always taken seriously', '有时别人不当真'),
        },
      },
      dreamy: {
        label: say('Dreamy', '诗意'),
        card: {
          gist: say('Sees a small poem in the bus timetable.', '能在公交时刻表里看出一首诗。'),
          traits: [say('Writes about the light', '爱写光线')],
          quotes: [say('"The street was the colour of tea today."', '“今天的街道是茶的颜色。”')],
          cost: say('Rarely gets to the point', '很少说到重点'),
        },
      },
      soft: {
        label: say('Soft-spoken', '轻声细语'),
        card: {
          gist: say('Writes in a voice that makes others lean in.', '写出来的话，让人忍不住凑近了听。'),
          traits: [say('Asks before asking', '问之前先问能不能问')],
          quotes: [say('"Only if you have a minute. It can wait."', '“你有空再说，不急的。”')],
          cost: say('Is easily talked over', '容易被人盖过去'),
        },
      },
      sharp: {
        label: say('Sharp-tongued', '毒舌'),
        card: {
          gist: say('Says what the mirror was too polite to say.', '镜子不好意思说的，都替它说了。'),
          traits: [say('Compliments come disguised', '夸人都带着刺')],
          quotes: [say('"Brave haircut. I mean it. Brave."', '“这发型很勇敢，真的，很勇敢。”')],
          cost: say('Must explain that it was affection', '总得解释，那是喜欢'),
        },
      },
      chatty: {
        label: say('Chatty', '话痨'),
        card: {
          gist: say('Answers a yes with the whole story.', '问一句是不是，回你一整个故事。'),
          traits: [say('Sends four messages for one', '一条消息分四条发')],
          quotes: [
            say(
              '"So! First the bus, then the goose, wait, I forgot the hat."',
              '“是这样！先是公交，然后是鹅，等等，我忘了说帽子。”',
            ),
          ],
          cost: say('Burns the toast while telling', '讲着讲着，面包烤糊了'),
        },
      },
      terse: {
        label: say('Terse', '惜字如金'),
        card: {
          gist: say('One word, well chosen.', '一个字，恰到好处。'),
          traits: [say('Full stops only', '只用句号')],
          quotes: [say('"Soup. Good."', '“汤。好。”')],
          cost: say('Leaves others guessing', '别人得靠猜'),
        },
      },
      formal: {
        label: say('Formal', '客气'),
        card: {
          gist: say('Writes to friends as if they had a crest.', '给朋友写信，也像写给贵宾。'),
          traits: [say('Signs every message', '每条消息都落款')],
          quotes: [say('"I hope this finds you well, and near a biscuit."', '“见信安好，愿您手边有饼干。”')],
          cost: say('Takes a year to use a nickname', '一年才敢叫外号'),
        },
      },
    },
  },
  background: {
    name: say('Comes from', '来自'),
    hint: say('Before the bus stopped here', '在这儿下车之前'),
    personality: false,
    options: {
      village: { label: say('A village with one shop', '只有一家店的村子') },
      coast: { label: say('A town by the sea', '海边小镇') },
      capital: { label: say('A very big city', '很大的城市') },
      everywhere: { label: say('Many places, briefly', '很多地方，都不久') },
    },
  },
  spending: {
    name: say('Money', '花钱'),
    hint: say('When the purse is open', '打开钱包的时候'),
    personality: false,
    options: {
      frugal: { label: say('Frugal', '节俭') },
      balanced: { label: say('Balanced', '量入为出') },
      indulgent: { label: say('Indulgent', '爱享受') },
      impulsive: { label: say('Impulsive', '冲动消费') },
    },
  },
  hobbies: {
    name: say('Likes', '喜欢'),
    hint: say('One to three things', '选一到三样'),
    personality: false,
    many: [1, 3],
    options: {
      cooking: { label: say('Cooking', '做饭') },
      reading: { label: say('Reading', '看书') },
      music: { label: say('Music', '音乐') },
      plants: { label: say('Plants', '种花') },
      walking: { label: say('Long walks', '散步') },
      cats: { label: say('Cats', '猫') },
      fishing: { label: say('Fishing', '钓鱼') },
      fitness: { label: say('Fitness', '健身') },
      card_collecting: { label: say('Card collecting', '集卡') },
    },
  },
}
