/** First posts of newcomers, each with a neighbour's comment. Those that nobody has posted lately are used first. */
import { say, type Pair } from '../../ground/words'

/**
 * `says` is the newcomer's post and `answer` the neighbour's comment on that very post, so the two
 * can't be mixed between entries: "It was the van" makes sense only below the post about the
 * removal van. `photo` is either true or left out, never false; the first and the fourth post have
 * it. No text has a placeholder, so each can be shown as it stands, whoever the newcomer is.
 */
export const FIRST_POSTS: { says: Pair; photo?: true; answer: Pair }[] = [
  {
    says: say('Two bags, one key, one cat. Hello, Willow Street.', '两个包，一把钥匙，一只猫。你好，柳树街。'),
    photo: true,
    answer: say('We saw the cat first. Welcome, both of you!', '我们先看见的是猫。欢迎你们俩！'),
  },
  {
    says: say(
      'New in town. If you see somebody holding a map upside down, wave.',
      '刚到这儿。要是看见有人倒拿着地图，记得招个手。',
    ),
    answer: say('I waved. You bowed. It was lovely.', '我招手了，你鞠了个躬，挺好的。'),
  },
  {
    says: say(
      'My key fits a door in this city. I have tried it twice, for joy.',
      '这座城里有扇门，我的钥匙能开。开心得试了两遍。',
    ),
    answer: say('Try it a third time, the lock likes company.', '再试一遍吧，那把锁就爱热闹。'),
  },
  {
    says: say('First impressions: the bread. Second impressions: more bread.', '第一印象：面包。第二印象：还是面包。'),
    photo: true,
    answer: say('Wait until you have met the plum ones.', '等你碰上梅子馅的再说。'),
  },
  {
    says: say('The removal van is here, and so am I. One of us is lost.', '搬家的车到了，我也到了，我俩有一个走错了。'),
    answer: say('It was the van. Third door on the left!', '是车走错了，左边第三个门！'),
  },
  {
    says: say('I know nobody here yet. The pigeons are working on it.', '这儿我谁也不认识，鸽子正在想办法。'),
    answer: say('Now you know me, and I know the pigeons.', '现在你认识我了，鸽子我都熟。'),
  },
]
