/** What residents say to each other. They take turns; whoever begins has the first line. */
import { GARDEN, ICE_CREAM, MARKET, PARK, RESTAURANT, SHOPPING_STREET, STREET } from '../../catalogue/places/places'
import { say, type Pair } from '../../ground/words'
import type { Weather } from '../../memory'

export interface Talk {
  hours?: [from: number, to: number]
  weather?: Weather
  at?: string
  strangers?: true // only between residents who don't know each other yet
  friends?: true // only between people who know each other well
  eating?: true // only while both residents are eating
  /** The resident who begins tells some news. `{news}` stands for that news, and `{answer}` for the other's answer. */
  news?: true
  lines: Pair[]
}

export const TALKS: Talk[] = [
  {
    strangers: true,
    lines: [
      say("I don't think we've met. I'm {me}.", '我们好像还没见过，我叫{me}。'),
      say("{you}. I've seen you at your window.", '我叫{you}，见过你站在窗边。'),
      say("Then you've seen me at my best.", '那你见到的是我最好的样子。'),
      say('The street is small. We will meet again.', '这条街不大，我们还会再见的。'),
    ],
  },
  {
    strangers: true,
    lines: [
      say('Is this seat free? {me}, by the way.', '这儿有人坐吗？对了，我叫{me}。'),
      say("It is now. I'm {you}.", '现在没有了。我是{you}。'),
      say('Do you know everybody here?', '这儿的人你都认识吗？'),
      say('Nearly. You were the last one missing.', '差不多，就差你了。'),
    ],
  },
  {
    strangers: true,
    lines: [
      say('Excuse me, is this yours? It was on the ground.', '不好意思，这是你的吗？掉在地上了。'),
      say("It's a button. It could be anybody's. I'm {you}.", '是颗纽扣，谁的都有可能。我叫{you}。'),
      say('{me}. Shall we say it belongs to both of us?', '我叫{me}。那就算咱俩的吧？'),
      say('Deal. You have it on weekends.', '成交，周末归你。'),
    ],
  },
  {
    strangers: true,
    lines: [
      say('You have the look of somebody who knows where the good tea is.', '看你的样子，一定知道哪儿的茶好喝。'),
      say('At my place. Before that, a name?', '我家的就不错。先问一句，怎么称呼？'),
      say('{me}. And yours?', '{me}。你呢？'),
      say('{you}. Second staircase, the door that sticks.', '{you}。第二个楼梯口，门有点卡的那家。'),
    ],
  },
  {
    strangers: true,
    lines: [
      say("I'm sorry, I've been staring. You look like my cousin.", '抱歉，我一直盯着你看，你长得像我表亲。'),
      say('Is your cousin nice?', '你表亲人好吗？'),
      say('Not at all. I am {me}.', '一点也不好。我叫{me}。'),
      say("{you}. I'll do my best to be different.", '我叫{you}，我尽量跟他不一样。'),
    ],
  },
  {
    strangers: true,
    lines: [
      say('Do you also hear that humming?', '你也听见那个嗡嗡声了吗？'),
      say('That was me. Hello. {you}.', '是我在哼歌。你好，我叫{you}。'),
      say('{me}. Go on, it was a good tune.', '{me}。接着哼吧，挺好听的。'),
    ],
  },
  {
    strangers: true,
    lines: [
      say('You look as if you lived here. That makes us neighbours.', '看你像是住这一带的，那咱们就是邻居了。'),
      say('Then I should know your name by now.', '那我早该知道你名字了。'),
      say('{me}. I never remember names either.', '{me}。我也老记不住名字。'),
      say('{you}. Ask me again tomorrow.', '{you}。明天再问我一遍吧。'),
    ],
  },
  {
    news: true,
    lines: [
      say('{you}! I have to tell somebody.', '{you}！我得找个人说说。'),
      say('Tell me, then.', '那跟我说吧。'),
      say('{news}', '{news}'),
      say('{answer}', '{answer}'),
    ],
  },
  {
    news: true,
    lines: [
      say('You look busy. Do you have a minute?', '看你挺忙，有空吗？'),
      say('I have two.', '有两分钟。'),
      say('{news}', '{news}'),
      say('{answer}', '{answer}'),
      say('That feels better already.', '说出来舒服多了。'),
    ],
  },
  {
    news: true,
    lines: [
      say('Ask me how I am.', '快问我最近怎么样。'),
      say('How are you, {me}?', '你最近怎么样，{me}？'),
      say('{news}', '{news}'),
      say('{answer}', '{answer}'),
    ],
  },
  {
    news: true,
    lines: [
      say('There you are! I was saving this for you.', '你可来了！这事我专门留着跟你说。'),
      say("I'm all ears.", '我听着呢。'),
      say('{news}', '{news}'),
      say('{answer}', '{answer}'),
    ],
  },
  {
    news: true,
    lines: [
      say('Do you want the weather first, or my news?', '先听天气，还是先听我的新鲜事？'),
      say('I have a window. The news, please.', '天气我有窗户，说新鲜事吧。'),
      say('{news}', '{news}'),
      say('{answer}', '{answer}'),
    ],
  },
  { news: true, lines: [say('{news}', '{news}'), say('{answer}', '{answer}')] },
  {
    hours: [5, 10],
    lines: [
      say('Morning, {you}. Did you sleep?', '早啊，{you}，睡得好吗？'),
      say('Like a cupboard. You?', '跟柜子一样沉。你呢？'),
      say('Somebody practised the trumpet at six.', '六点就有人练小号。'),
      say('That was a goose.', '那是只鹅。'),
    ],
  },
  {
    hours: [5, 10],
    lines: [
      say("You're early today.", '你今天真早。'),
      say("I'm late. Yesterday's plans took all night.", '不早了，昨天的计划拖了一整夜。'),
      say('Eat something first. Then be late.', '先吃点东西，再迟到。'),
    ],
  },
  {
    hours: [17, 21],
    lines: [
      say('How was your day, {you}?', '今天怎么样，{you}？'),
      say('Long in the middle, good at both ends.', '中间有点长，两头都不错。'),
      say('Mine had a very good sandwich in it.', '我今天吃了个特别好的三明治。'),
      say("That's a whole day, if you ask me.", '要我说，这就够一天了。'),
    ],
  },
  {
    hours: [18, 23],
    lines: [
      say('Look, the lamps are on already.', '看，路灯都亮了。'),
      say('One of them hums. I like that one.', '有一盏会嗡嗡响，我就喜欢那盏。'),
      say('We should give it a name.', '该给它起个名字。'),
      say('It has one. Gustav.', '有了，叫古斯塔夫。'),
    ],
  },
  {
    weather: 'rainy',
    lines: [
      say('Is it still raining out there?', '外面还在下雨吗？'),
      say('It has stopped pretending. It pours.', '已经不装了，是倾盆大雨。'),
      say('My umbrella is at home, nice and dry.', '我的伞在家里，干干爽爽。'),
      say("Share mine. It's ugly but wide.", '跟我打一把吧，丑是丑，但够大。'),
    ],
  },
  {
    weather: 'rainy',
    lines: [
      say('I like the sound on the roof.', '我喜欢雨打屋顶的声音。'),
      say('I like it more when the roof is mine.', '是自家屋顶的时候，我更喜欢。'),
      say('Tea?', '喝茶吗？'),
      say("I thought you'd never ask.", '就等你这句话了。'),
    ],
  },
  {
    weather: 'sunny',
    hours: [7, 15],
    lines: [
      say('What a sky. Somebody washed it.', '这天空，像有人洗过一样。'),
      say('Enjoy it quickly. I hung out my laundry.', '赶紧享受吧，我刚晾了衣服。'),
      say('Then it rains by four.', '那四点前肯定下雨。'),
      say('Always does. The farmers should pay me.', '每次都这样，农民该付我钱。'),
    ],
  },
  {
    at: RESTAURANT,
    eating: true,
    lines: [
      say("What's in your bowl? It smells like a holiday.", '你碗里是什么？闻着像过节。'),
      say("I didn't ask. I just pointed.", '没问，我就指了指。'),
      say("May I? Oh. Oh, that's good.", '能尝一口吗？哇，真好吃。'),
      say('One spoon, {me}. That was two.', '说好一勺，{me}，你这是两勺。'),
    ],
  },
  {
    at: RESTAURANT,
    eating: true,
    lines: [
      say('The soup is better when it rains.', '下雨天的汤更好喝。'),
      say('The soup is better when somebody else cooks it.', '别人做的汤更好喝。'),
      say('Both, then. To the soup.', '那就都对，敬这碗汤。'),
    ],
  },
  {
    at: MARKET,
    lines: [
      say('Which of these apples would you take?', '这些苹果，你会挑哪个？'),
      say("The crooked one. It's had to try harder.", '歪的那个，它长得更努力。'),
      say("That's no way to choose an apple.", '哪有这么挑苹果的。'),
      say("It's how I choose friends.", '我挑朋友就这样。'),
    ],
  },
  {
    at: GARDEN,
    lines: [
      say('Careful, that bench is freshly painted.', '小心，那张长椅刚刷过漆。'),
      say('Since when?', '什么时候刷的？'),
      say('Since a minute ago, by the look of your trousers.', '看你裤子，大概一分钟前。'),
      say('Green suits me, at least.', '至少绿色挺配我。'),
    ],
  },
  {
    at: GARDEN,
    hours: [6, 19],
    lines: [
      say('Listen. Do you hear the robin?', '听，听见知更鸟了吗？'),
      say('I hear a bicycle.', '我听见一辆自行车。'),
      say('Behind the bicycle.', '自行车后面。'),
      say('Oh. Yes. He has a lot to say.', '哦，听见了，它话真多。'),
    ],
  },
  {
    at: PARK,
    lines: [
      say('I think we walked in a circle.', '我们好像绕了一圈。'),
      say('Then it was a good circle.', '那也是很好的一圈。'),
      say('Bread?', '吃面包吗？'),
      say('And cheese. I came prepared.', '还有奶酪，我有备而来。'),
    ],
  },
  {
    at: ICE_CREAM,
    eating: true,
    lines: [
      say('You have some on your nose.', '你鼻子上沾到了。'),
      say("I'm saving it.", '我留着待会儿吃。'),
      say('Very sensible.', '很有远见。'),
    ],
  },
  {
    at: ICE_CREAM,
    eating: true,
    lines: [
      say('Which one did you take?', '你点了哪种？'),
      say('The blue one. It tastes of blue.', '蓝色的，吃着也是蓝色味。'),
      say("That's not a taste.", '那不算味道。'),
      say('Try it and say that again.', '你尝一口再说。'),
    ],
  },
  {
    at: PARK,
    lines: [
      say('Do you know the way back?', '你认得回去的路吗？'),
      say('Downhill, then follow the smell of bread.', '先下坡，再跟着面包香走。'),
    ],
  },
  {
    at: SHOPPING_STREET,
    lines: [
      say('Should I buy the lamp that looks like a goose?', '那盏大鹅台灯，我该买吗？'),
      say('Do you need a goose?', '你需要一只鹅吗？'),
      say('Nobody needs a goose.', '没有谁需要一只鹅。'),
      say('Then yes.', '那就买。'),
    ],
  },
  {
    at: STREET,
    lines: [
      say('That is the third time this bus has come by.', '这辆公交第三次开过去了。'),
      say('It likes us.', '它喜欢我们。'),
      say('Or it is lost.', '要么就是迷路了。'),
      say('Both can be true.', '也可能都是。'),
    ],
  },
  {
    at: STREET,
    lines: [
      say('Do you smell that? Somebody is baking.', '闻到没？有人在烤东西。'),
      say('Third floor. Cinnamon.', '三楼，肉桂味。'),
      say('Shall we be good neighbours?', '咱们要不要去当个好邻居？'),
      say('With a plate, yes.', '带上盘子就去。'),
    ],
  },
  {
    at: MARKET,
    lines: [
      say('Do you think the cat is watching us?', '你说那只猫是不是在盯着我们？'),
      say("She's counting the sardines.", '它在数沙丁鱼。'),
      say('And?', '然后呢？'),
      say('One is missing. Walk slowly.', '少了一条，慢慢走。'),
    ],
  },
  {
    at: GARDEN,
    hours: [6, 19],
    lines: [
      say('If we sit still, the squirrel comes.', '我们坐着别动，松鼠就会来。'),
      say('And if we have nuts?', '要是有坚果呢？'),
      say('Then its whole family comes.', '那它全家都会来。'),
    ],
  },
  {
    weather: 'cloudy',
    hours: [7, 19],
    lines: [
      say('That cloud looks like a boot.', '那朵云像只靴子。'),
      say("Turn your head. Now it's a whale.", '歪着头看，像条鲸鱼。'),
      say('A whale in one boot.', '穿着一只靴子的鲸鱼。'),
    ],
  },
  {
    hours: [21, 24],
    lines: [
      say('You should be in bed, {you}.', '{you}，你该睡了。'),
      say('So should you.', '你也是。'),
      say('I said it first.', '我先说的。'),
    ],
  },
  {
    friends: true,
    lines: [
      say("Tell me something I don't know about you.", '说件我不知道的事，关于你的。'),
      say('I talk to the kettle.', '我会跟水壶说话。'),
      say('The whole house knows that.', '整栋楼都知道。'),
      say('But not what it answers.', '可没人知道它怎么回答。'),
    ],
  },
  {
    friends: true,
    lines: [
      say('I dreamt that you had a boat, {you}.', '{you}，我梦见你有条船。'),
      say('Was it a good one?', '船好吗？'),
      say('It was a bathtub. You were very proud of it.', '是个浴缸，不过你很得意。'),
      say('I would be.', '换我也得意。'),
    ],
  },
  {
    friends: true,
    lines: [
      say('You went quiet. Is everything all right?', '你怎么不说话了，没事吧？'),
      say("Yes. I'm just glad it's an ordinary day.", '没事，就是觉得普普通通的一天真好。'),
      say('Those are the ones I keep.', '这样的日子我最舍不得忘。'),
    ],
  },
  {
    friends: true,
    lines: [
      say('I still have your umbrella, {you}.', '{you}，你的伞还在我那儿。'),
      say('I still have your ladder.', '你的梯子也还在我那儿。'),
      say("So we're even until it rains.", '那下雨之前，咱俩扯平。'),
      say('Or until I need to come down.', '或者等我要下来的时候再说。'),
    ],
  },
  {
    friends: true,
    lines: [
      say('If you could leave tomorrow, where would you go?', '要是明天就能走，你想去哪儿？'),
      say('Round the corner. Then back here for dinner.', '拐过街角，然后回来吃晚饭。'),
      say("That's not a journey.", '那不算旅行。'),
      say('It is if you walk slowly.', '走慢点就算。'),
    ],
  },
  {
    lines: [
      say('Do I look like somebody who lost a glove?', '我看着像丢了只手套的人吗？'),
      say('You look like somebody who will find it.', '你看着像能找到的人。'),
      say('Left pocket! How did you know?', '在左边口袋！你怎么知道？'),
      say("It's always the left pocket.", '总是在左边口袋。'),
    ],
  },
  {
    lines: [
      say('I had a thought, and now it is gone.', '刚才有个想法，现在没了。'),
      say('Was it a big one?', '很大的想法吗？'),
      say('It had a hat, I think.', '好像还戴着帽子。'),
      say('Walk back to the door. They wait there.', '走回门口看看，想法都在那儿等着。'),
    ],
  },
  {
    lines: [
      say('May I ask you something practical?', '能问你个实际的问题吗？'),
      say('Please do. Nobody ever does.', '请问，从来没人问我这种。'),
      say('How long does rice keep?', '米饭能放多久？'),
      say('Until I come over.', '放到我来为止。'),
    ],
  },
  {
    lines: [
      say('What would you rather be: a cat or a chair?', '你愿意当猫，还是当椅子？'),
      say('A chair. Cats come to chairs.', '椅子，猫会自己来找椅子。'),
      say("I hadn't thought of that.", '这我倒没想到。'),
    ],
  },
  {
    lines: [
      say('I counted the stairs in our building. Forty-one.', '我数了我们楼的台阶，四十一级。'),
      say('I get forty-two.', '我数的是四十二级。'),
      say('You count the one that squeaks twice.', '会响的那级，你数了两遍。'),
      say('It has earned it.', '它配得上两遍。'),
    ],
  },
  {
    lines: [
      say('What are you humming?', '你哼的什么歌？'),
      say('I was hoping you would tell me.', '我还指望你告诉我呢。'),
      say('Something from the radio, then.', '那大概是广播里听来的。'),
    ],
  },
]

/** Why a resident starts to talk with a stranger, as told in its story. */
export const FIRST_REASONS: Pair[] = [
  say("I don't know that face yet.", '这张脸我还不认识。'),
  say('Somebody new. One of us has to say hello.', '没见过的人，总得有一个先打招呼。'),
  say("I'll be brave and say something.", '勇敢一点，说句话吧。'),
  say('That could be a neighbour.', '说不定是邻居呢。'),
]

/** Why a resident starts to talk with somebody whom it knows. */
export const REASONS: Pair[] = [
  say("{you} is here. I'd like to hear a voice.", '{you}在，想听人说说话。'),
  say("I can't sit next to {you} and say nothing.", '坐在{you}旁边，总不能一声不吭。'),
  say('{you} looks like somebody with time.', '{you}看着挺闲的。'),
  say("I've been meaning to talk to {you}.", '早就想跟{you}聊聊了。'),
  say('I wonder what {you} is smiling about.', '{you}在笑什么呢？'),
  say('{you} owes me the end of a story.', '{you}还欠我一个故事的结尾。'),
  say('A few words with {you}, then on with it.', '跟{you}说几句，再接着忙。'),
  say("{you} always knows something I don't.", '{you}总知道点我不知道的。'),
]

/** The recap's line about a new close friend. */
export const CLOSE_FRIENDS = say('{you} is a close friend now', '和{you}成了密友')
