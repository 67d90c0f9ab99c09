import { expect, test } from 'vitest'
import { RESTAURANT } from '../../catalogue/places/places'
import { clock, DAY, HOUR } from '../../ground/game-time'
import type { Stage } from '../../ground/stage'
import { callName, type Locale } from '../../ground/words'
import type { Resident } from '../../memory'
import { earn } from '../../state/money/purse'
import { penFriendOf } from '../../state/people/friends'
import { orderFood, serveOrders } from '../../state/phone/deliveries'
import { newActivityIds, openCard, writeActivity } from '../../state/story/story'
import { VOICES } from '../../texts/answers/voices'
import { LOCALS } from '../../texts/people/personas'
import { settledWorld } from '../new-city'
import { moveIn } from '../newcomers/moving-in'
import { beginNow } from '../steering'
import { writeChat } from '../together/shared-events'
import { replyTo } from './answers'
import { newAction } from './gestures-and-notes'

/** A newcomer at noon, who has already had lunch, sung, caught a fish and made a friend. */
function newcomer(locale: Locale) {
  const { world, days } = settledWorld('w', 'Testburg', locale, 3)
  const tags = { background: 'coast', hobbies: ['fishing'] }
  const stage: Stage = { world, tell() {}, refundInteractions() {} }
  const me = moveIn(stage, days, {
    name: 'Sam Fox',
    gender: 'female',
    appearance: LOCALS.mei!.look,
    owner: 1,
    tags,
  })
  world.time += clock('12:45')
  const hana = Object.values(world.residents).find(({ persona }) => persona === 'hana')!
  me.friends[hana.id] = 8
  const [justNow, thisMorning] = [world.time - 600, world.time - 3 * HOUR]
  me.turns = { 'dish lunch': 1, 'book read': 1 }
  me.marks = { 'did lunch': justNow, 'did read': world.time - DAY / 2 }
  Object.assign(me.marks, { 'did sing': thisMorning, 'did fish': thisMorning, 'did haircut': justNow })
  me.highlights = [
    { group: 'skill', at: world.time - DAY, text: { en: 'Sang on stage', zh: '登台唱歌了' }, entry: 1 },
    { group: 'achievement', at: world.time - 900, text: { en: 'Won a prize', zh: '得了奖' }, entry: 1 },
    { group: 'money', at: world.time - 600, text: { en: 'Spent $80', zh: '花了 80元' }, entry: 1 },
  ]
  const title = { en: 'Fishing off Golden Sands', zh: '去海边钓鱼' }
  const card = openCard(stage, me, { aggregate: 'fishing', title, initiator: me })
  const activity = { ...newActivityIds(world, card.card_id), title, type: 'FishingCastActivity' }
  writeActivity(stage, me, activity, 'tick', { en: 'A tug: **Sea bass**, 1.4 kg.', zh: '**海鲈**，1.4公斤。' })
  const text = locale === 'zh' ? '鱼听得见。' : 'They can hear hope.'
  writeChat(stage, me, card, hana, [{ speaker: hana, text }])
  me.details.cats![0]!.name = locale === 'zh' ? '汤圆' : 'Dumpling'
  Object.assign(me, { money: 312, household: { ...me.household, cleanliness: 90 } })
  return { stage, days, world, me }
}

const STRANGER = /haven't met|by name/

const people = { en: newcomer('en'), zh: newcomer('zh') }

const QUESTIONS: [Locale, RegExp, string[]][] = [
  ['en', /Dumpling/, ['What is your cat called?', 'whats your cats name', 'How is Dumpling?', 'Did you feed the cat?']],
  ['zh', /汤圆/, ['你的猫叫什么？', '汤圆好吗', '喂猫了没有']],
  [
    'en',
    /Willow Court \d/,
    ['How is the new flat?', 'do you like your new place', 'Where do you live?', 'how is the apartment'],
  ],
  ['zh', /柳苑\d/, ['新家怎么样？', '你住哪里', '房子喜欢吗']],
  ['en', /14:00/, ['Were you at work today?', 'how was work', 'What do you do?', 'do you have a job']],
  ['zh', /14:00/, ['今天上班了吗？', '你做什么工作', '工作怎么样']],
  ['en', /breather/, ['What are you doing?', 'what r u up to', 'wyd', 'Are you busy?']],
  ['zh', /歇口气/, ['你在干嘛', '在做什么呢？', '忙不忙']],
  [
    'en',
    /spirits|all right/,
    ['How are you?', 'how r u', 'are you happy', "How's it going?", 'How do you feel today?'],
  ],
  ['zh', /心情挺好|还行/, ['你好吗？', '最近怎么样', '累不累', '今天心情好吗']],
  ['en', /Noodle soup with an egg/, ['What did you eat?', 'have you had lunch']],
  ['en', /\$312/, ['How much money do you have?', 'are you rich', 'Do you need cash?']],
  ['zh', /312元/, ['你有多少钱？', '钱够吗']],
  ['en', /\$225/, ['How much do you owe?', 'do you have debts', 'How big is your loan?']],
  ['zh', /225元/, ['你还欠多少钱？', '贷款还清了吗']],
  [
    'en',
    /Hana/,
    ['Do you have friends here?', 'who do you like', 'Do you know Hana?', 'Have you met anyone?', 'Do you like her?'],
  ],
  ['zh', /秋禾/, ['交到朋友了吗？', '你喜欢谁', '秋禾人怎么样', '你喜欢她吗']],
  ['en', /Otto.*(met|name)/, ['Do you know Otto?']],
  ['en', /^Hana.*bell/, ['How did you meet Hana?', 'Where did you two meet?', 'how do you know her']],
  ['zh', /秋禾.*敲门/, ['你和韩秋禾是怎么认识的？你喜欢她吗？']],
  ['en', /haven't met/, ['How did you meet Otto?']],
  [
    'en',
    /Firefly|book|Baking|television|Lodge|bath|phone|letter|sea/,
    ['What are your plans for tonight?', 'what are you doing later'],
  ],
  ['zh', /萤火虫|书|点心|电视|下棋|泡|手机|信|海/, ['今晚干什么？', '晚上有什么打算']],
  ['en', /sunny/i, ["What's the weather like?", 'is it raining', 'Is it cold there?']],
  ['zh', /大晴天/, ['天气怎么样？', '下雨了吗', '冷不冷']],
  ['en', /by the sea/, ['Where are you from?', 'where did you grow up', 'Where do you come from?']],
  ['zh', /海边小镇/, ['你老家在哪？', '你是哪里人', '你从哪儿来']],
  ['en', /sang on stage/i, ['What did you do yesterday?', 'how was last night']],
  ['zh', /登台唱歌/, ['昨天做了什么？', '昨晚怎么样']],
  ['en', /won a prize/i, ['What did you like best today?', 'What was the best part of your day?']],
  ['zh', /得了奖/, ['今天最开心的是哪件事', '今天什么事最难忘？']],
  ['en', /^This morning.*sea bass/, ['Did you catch any fish today?', 'Did you catch anything at the beach?']],
  ['zh', /今天上午。海鲈/, ['今天钓到鱼了吗？', '在海边钓到什么了吗']],
  ['en', /clapped/, ['How did your song at the Firefly go?', 'How was the gig?', 'did they like your singing']],
  ['zh', /鼓掌/, ['你在萤火虫唱得怎么样？', '唱歌顺利吗']],
  ['en', /^On Friday at eight, at the Firefly/, ['Is there a gig on Friday?', 'are you nervous about your next show']],
  ['zh', /周五晚上八点，在萤火虫/, ['周五晚上在萤火虫有演出吧？', '什么时候演出']],
  ['en', /just a little|neck/, ['How is the new haircut?', "what's your hair like now"]],
  ['en', /^(Not yet|I haven't got)/, ['Is the water cold?', 'How was the farm?', 'did you go to the gym']],
  ['zh', /^还没/, ['水冷吗？', '去农场了吗']],
  ['en', /They can hear hope/, ['What did Hana say?']],
  ['zh', /鱼听得见/, ['秋禾说什么了？']],
  ['en', /one who writes|far away/, ['Who am I to you?', 'what do you think of me?']],
  ['zh', /写信|很远/, ['你觉得我是谁？']],
  ['en', /know|idea|guess|thought/, ['What is the capital of Peru?', 'do you believe in ghosts', 'Does it hurt?']],
  ['zh', /不知道|不清楚|说不上来|没想过/, ['你相信有鬼吗？', '你最喜欢什么颜色？']],
  ['en', /^Nothing has come/, ['Did you get my treat?', 'Did you get the food I sent?', 'Did you get my money?']],
  ['zh', /^还没收到/, ['收到我请的饭了吗？', '收到我的钱了吗？']],
  ['en', /sorry|Oh no/, ['I lost my job today.', 'my mother is sick']],
  ['zh', /受|怎么会/, ['我今天丢了工作。', '我妈妈生病了']],
  ['en', /wonderful|Congrat|pleased/, ['I got a new job!', "it's my birthday"]],
  ['en', /lighthouses/, ['What are you reading?', 'read any good books?']],
  ['en', /Fishing/, ['What are your hobbies?', 'what do you like']],
]

test.each(QUESTIONS)('in %s, a resident answers %s to each of %j', (locale, answer, questions) => {
  const { world, me } = people[locale]
  for (const content of questions) expect(replyTo(world, me, [{ content }]), content).toMatch(answer)
})

test('a resident without plans for the rest of the evening says so', () => {
  const { world, me } = newcomer('en')
  const day = world.time - clock('12:45')
  const answers = ['21:40', '22:00', '22:20', '22:40', '23:00'].map((time) => {
    world.time = day + clock(time)
    return replyTo(world, me, [{ content: 'What are your plans for tonight?' }])
  })
  expect(answers.join()).toContain('Nothing more today')
  expect(answers.join()).not.toContain('{')
})

test.each([
  ['en', ['What will you do at the farm?', 'where are you going'], /hand in the fields/i],
  ['zh', ['接下来干什么？', '你去哪儿'], /下地搭把手/],
] as const)('in %s, a resident who is asked what comes next names its next activity', (locale, questions, answer) => {
  const { world, me } = newcomer(locale)
  me.plan = { pastime: 'fieldWork', card: '', place: 'farm', latest: world.time + DAY, words: {} }
  for (const content of questions) expect(replyTo(world, me, [{ content }]), content).toMatch(answer)
})

test.each([
  [
    'en',
    'My name is Maya. My dog is called Pepper.',
    /Maya/,
    ['What is my name?'],
    /Pepper/,
    ["What's my dog called?"],
    'Do you remember what I told you?',
  ],
  ['zh', '我叫小雅。我的狗叫胡椒。', /小雅/, ['我叫什么名字？'], /胡椒/, ['我的狗叫什么？'], '你记得我说过什么吗？'],
] as const)(
  'in %s, a resident remembers what its player has told it',
  (locale, note, name, nameAsked, dog, dogAsked, whatAsked) => {
    const { world, me } = newcomer(locale)
    const ask = (content: string) => replyTo(world, me, [{ content }])
    expect(ask(nameAsked[0])).not.toMatch(name)
    me.reach.notes.push({ ...newAction(world), content: note, throughDay: 9, delivered: true, noticed: true })
    expect([ask(nameAsked[0]), ask(dogAsked[0])]).toEqual([expect.stringMatching(name), expect.stringMatching(dog)])
    const lines = [{ speaker: 'player' as const, content: note }]
    me.reach.calls.push({ ...newAction(world), phase: 'ended', since: 0, endReason: null, lines })
    me.reach.notes = []
    expect([ask(nameAsked[0]), ask(whatAsked)]).toEqual([expect.stringMatching(name), expect.stringMatching(dog)])
  },
)

test.each([
  [
    'en',
    [
      ['When do you work today?', /first day is tomorrow, from 14:00/, /Today it's 14:00 to 17:00/],
      ['Do you like your job?', /after the first shift/, /after the first shift/],
      ['What did you two talk about?', /Hana.*They can hear hope/, /Otto.*To your new life/],
      ['Do you like music?', /I sing/, /I sing/],
      ['What did I treat you to yesterday?', /Nothing has come/, /biscuits, yesterday/i],
    ],
  ],
  [
    'zh',
    [
      ['今天几点上班？', /明天头一天上班，14:00/, /今天是14:00到17:00/],
      ['喜欢你的工作吗？', /头一天班/, /头一天班/],
      ['你们俩聊了什么？', /秋禾.*鱼听得见/, /欧文.*敬你的新生活/],
      ['你喜欢音乐吗？', /我唱歌/, /我唱歌/],
      ['昨天我请你吃了什么？', /还没收到/, /昨天的饼干/],
    ],
  ],
] as const)(
  "in %s, a resident's answers about work, chats and gifts are up to date on its first and second day",
  (locale, questions) => {
    const { world, me } = newcomer(locale)
    const ask = () => questions.map(([content]) => replyTo(world, me, [{ content }]))
    expect(ask()).toEqual(questions.map(([, answer]) => expect.stringMatching(answer)))

    const order = {
      id: 1,
      item: 'tpl:food.biscuits',
      quantity: 1,
      place: '',
      paidBy: 'player',
      delivered: true,
    } as const
    me.orders.food.push({ ...order, at: world.time })
    world.time += DAY
    const otto = Object.values(world.residents).find(({ persona }) => persona === 'otto')!
    const stage = { world, tell() {}, refundInteractions() {} }
    const card = openCard(stage, me, { aggregate: 'talk', title: { en: 'A chat', zh: '聊天' }, initiator: otto })
    writeChat(stage, me, card, otto, [
      { speaker: otto, text: locale === 'zh' ? '敬你的新生活！' : 'To your new life!' },
      { speaker: me, text: '!' },
    ])
    expect(ask()).toEqual(questions.map(([, , answer]) => expect.stringMatching(answer)))
  },
)

test('asked what it is eating, a resident names the current meal, not the one before', () => {
  const { world, me } = newcomer('en')
  const ask = () => replyTo(world, me, [{ content: 'What are you eating?' }])
  const lunch = ask()
  me.turns['dish dinner'] = 8
  me.marks['did dinner'] = world.time
  const plan = { pastime: 'dinner', card: '', place: me.home, latest: world.time + DAY, words: {} }
  me.plan = plan
  expect(ask().split('.')[0]).toBe(lunch.split('.')[0])
  me.plan = null
  me.doing = { ...newActivityIds(world, ''), ...plan, since: world.time, until: world.time + HOUR, pausedUntil: null }
  expect(ask()).toMatch(/^pumpkin curry/i)
})

test.each([
  ['en', 'What is Hana doing?', /Hana.*right here/i, /Probably|If I know/],
  ['zh', '秋禾在哪？', /秋禾.*就在这儿/, /大概|应该/],
  ['en', 'Is Hana with you?', /Hana.*right here/i, /Probably|If I know/],
  ['zh', '秋禾和你在一起吗？', /秋禾.*就在这儿/, /大概|应该/],
  ['en', 'Who is with you?', /^Hana/, /^Nobody,/],
  ['zh', '你和谁在一起？', /^秋禾/, /^一个也没有/],
] as const)(
  'in %s, the answer to “%s” depends on whether a friend is in the same place',
  (locale, asked, ...answers) => {
    const { world, me } = newcomer(locale)
    const hana = Object.values(world.residents).find(({ persona }) => persona === 'hana')!
    const answerFrom = (place: string) => {
      me.place = place
      return replyTo(world, me, [{ content: asked }])
    }
    expect([hana.place, 'elsewhere'].map(answerFrom)).toEqual(answers.map((answer) => expect.stringMatching(answer)))
  },
)

test.each([
  ['en', ['Who did you meet today?', 'Who did you meet yesterday?'], /^Hana\./, /^Nobody,/],
  ['zh', ['今天见到谁了？', '昨天见到谁了？'], /^秋禾/, /^一个也没有/],
] as const)(
  'in %s, asked whom it met today or yesterday, a resident names only those it met on that day',
  (locale, questions, met, nobody) => {
    const { world, me } = newcomer(locale)
    me.companion = penFriendOf(world, me)!.id
    const ask = () => questions.map((content) => replyTo(world, me, [{ content }]))
    expect(ask()).toEqual([expect.stringMatching(met), expect.stringMatching(nobody)])
    world.time += DAY
    expect(ask()).toEqual([expect.stringMatching(nobody), expect.stringMatching(met)])
  },
)

test('a resident never denies knowing a creditor or a sparring partner', () => {
  const { stage, days, world, me } = newcomer('en')
  const ask = ({ name }: Pick<Resident, 'name'>) =>
    replyTo(world, me, [{ content: `Do you know ${callName(name, 'en')}?` }])
  const { creditor_name } = me.finance.personal_debts.find(({ debtor_id }) => debtor_id === me.id)!
  beginNow(stage, days, me, 'spar', { there: true })
  const rival = world.residents[me.companion!]!
  const before = ask(rival)
  days.until(world.time + HOUR)
  expect([ask({ name: creditor_name }), before, ask(rival)]).toEqual([
    expect.not.stringMatching(STRANGER),
    expect.stringMatching(/is here, too\. We haven't talked yet/),
    expect.not.stringMatching(STRANGER),
  ])
})

test('asked about a treat or money, a resident names the latest and says when it came, not when it was ordered', () => {
  const { stage, world, me } = newcomer('en')
  const ask = (content: string) => replyTo(world, me, [{ content }])
  const dumplings = { restaurant_place_id: RESTAURANT, food_template_id: 'tpl:food.dumplings' }
  earn(stage, me, 95, { kind: 'player_gift', party: 'player' })
  world.time += 60
  orderFood(stage, me, dumplings, 'player').at -= DAY
  serveOrders(stage, me)
  expect(ask('What did I treat you to?')).toMatch(/dumplings, just now/i)
  expect(ask('Did you get my money?')).toMatch(/^\$95, just now/)
})

test('a resident who has won on a scratch card says so when asked', () => {
  const { stage, world, me } = newcomer('en')
  const ask = () => replyTo(world, me, [{ content: 'Have you won anything?' }])
  me.highlights = []
  const before = ask()
  earn(stage, me, 30, { kind: 'scratch_prize', party: 'lottery' })
  expect([before, ask()]).toEqual([expect.stringMatching(/toaster/), expect.stringMatching(/\$30 on a scratch card/)])
})

test('a reply answers every question of a message, and does not treat remarks as questions', () => {
  const { world, me } = newcomer('en')
  const ask = (content: string) => replyTo(world, me, [{ content }])
  expect(ask('I have a cat too')).not.toContain('Dumpling')
  expect(ask('How is the cat? I lost my job. And how much money do you have?')).toMatch(
    /Dumpling.*(sorry|Oh no).*\$312/,
  )
})

test('a resident with a playful voice adds a phrase to some answers, one with a terse voice to none', () => {
  const { world, me } = newcomer('en')
  me.tags.voice = 'playful'
  const stickers = VOICES.playful!.manners.map(({ en }) => en.replace('{answer}', '').trim())
  const answers = Array.from({ length: 12 }, () => replyTo(world, me, [{ content: 'How much money do you have?' }]))
  const marked = answers.filter((answer) => stickers.some((sticker) => answer.includes(sticker)))
  expect(answers).toContain('$312.')
  expect(marked.length).toBeGreaterThan(0)
  expect(marked.length).toBeLessThan(5)
  me.tags.voice = 'terse'
  expect(replyTo(world, me, [{ content: 'How much money do you have?' }])).toBe('$312.')
})
