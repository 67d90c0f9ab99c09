/** Sample data for the feed: the notices and events of one day, with every kind of card and receipt. */
import type { GameTime } from '@/game/core/world/records'
import { both, details, results } from './sample-details'
import { answers, happening, says, shared, type StoryWriter, using } from './story-writer'

/** `at` turns minutes after midnight into a game time. The last activity is still going on. */
export function writeSampleDay(
  story: StoryWriter,
  at: (minute: number) => GameTime,
  viewerId: string,
  friendId = 'bo',
): void {
  const { event, standalone } = story
  const [me, friend] = [
    (words: string) => says(viewerId, 'Finn', words),
    (words: string) => says(friendId, 'Amara', words),
  ]

  standalone(at(420), {
    content: both('The phone read out the night.', '手机念完了昨夜的消息。'),
    title: both('While you slept', '睡着的时候'),
    detail: details.digest,
  })
  standalone(at(425), {
    category: 'announcement',
    title: both('Lantern night', '灯笼夜'),
    content: both('The quay closes to cars at **six**.', '【城市公告】码头**六点**起禁止车辆通行。'),
  })
  standalone(at(430), { content: both('Light rain until noon.', '中午之前有小雨。') })
  standalone(at(430), {
    record_type: 'event_output',
    content: both('A parcel has come.', '有个包裹到了。'),
    reason: 'From the aunt, by the knots.',
  })
  standalone(at(435), {
    record_type: 'main_decision',
    content: both('Takes the umbrella.', '带上了伞。'),
    reason: 'Just in case.',
  })

  const shift = event('shift', both('Morning shift', '早班'), at(540)).notice()
  shift.act('WorkActivity', 'start', both('Stacked the apples, red side to the street.', '把苹果码好，红的一面朝街。'))
  shift.later(at(600)).act('WorkActivity', 'pause', both('Somebody waves from the door.', '有人在门口招手。'))
  event('gift', both('A jar of honey', '一罐蜂蜜'), at(601), {
    initiator_name: 'Otis',
    viewer_role: 'participant',
  }).phase(shared('give', both('A gift', '礼物')), {
    content: both('Otis leaves a jar of honey on the till.', '奥蒂斯在收银台上放了一罐蜂蜜。'),
  })
  shift.later(at(610)).act('WorkActivity', 'resume', both('Back to the pears.', '回去接着摆梨。'))
  standalone(at(660), {
    category: 'ledger',
    content: both('The rent has gone out.', '房租已扣。'),
    detail: details.ledger,
  })
  shift
    .later(at(725))
    .notice()
    .act(
      'WorkActivity',
      'complete',
      both('Sold the last pumpkin. Twice, to Otis.', '卖掉了最后一个南瓜。卖了两次，都是奥蒂斯。'),
    )

  event('lunch', both('Lunch on the terrace', '露台上的午饭'), at(750), {
    initiator_name: 'Amara',
    viewer_role: 'participant',
  })
    .think('She kept that table free all morning.', 'light-hearted')
    .phase(
      shared('conversation', both('Talk', '聊天')),
      friend('You came! The soup is **on me** today.'),
      me('Only if I may wash up.'),
      friend('You broke a bowl last time.'),
      friend('My favourite.'),
      { content: both('A gull takes an interest.', '一只海鸥凑了过来。') },
      me('It was already cracked.'),
      friend('It was a pattern.'),
      { ...me('Two bowls, then.'), record_id: 'last-word' },
    )
  event('gossip', both('Gossip', '闲话'), at(780), { initiator_name: 'Rosa', viewer_role: 'observer' }).phase(
    happening,
    { content: both('Bruno is said to have smiled.', '据说布鲁诺笑了。') },
  )
  event('bell', both('The town clock is late again', '钟楼又慢了'), at(780), {
    initiator_name: '',
    viewer_role: 'observer',
  }).phase(happening, { content: both('The town clock is late again', '钟楼又慢了') })

  const bought = [
    { name: both('Pumpkin', '南瓜'), subtotal: 6, direction: 'expense' },
    { name: both('Ginger', '生姜'), quantity: 4, subtotal: 3.2, direction: 'expense' },
  ] as const
  event('groceries', both('Groceries', '买菜'), at(800)).phase(
    { ...using('store', both('Market', '菜市场')), commerce_lines: [...bought] },
    { content: 'Pays.' },
  )
  event('draw', both('Five minutes on the phone', '玩五分钟手机'), at(820)).phase(
    using('phone', both('Phone', '手机')),
    { content: both('Opens the capsule app. Only to look.', '打开扭蛋应用，就看看。') },
    { action_kind: 'back' },
    { result_detail: results.gacha },
  )
  event('tickets', both('Feeling lucky', '试试手气'), at(830)).phase(using('phone', both('Phone', '手机')), {
    result_detail: results.scratch,
  })

  event('salon', both('At the salon', '在理发店'), at(860))
    .phase(shared('haircut', both('Haircut', '理发')), answers('Rosa', 'accepted'), { result_detail: results.haircut })
    .phase(using('wardrobe', both('Styling', '造型')), { result_detail: results.styling })
  event('sewing', both('Sewing', '做衣服'), at(920)).phase(using('wardrobe', ''), { result_detail: results.tailoring })
  event('kitchen', both('Two tries at supper', '晚饭试了两回'), at(980)).phase(
    using('kitchen', both('Kitchen', '厨房')),
    { result_detail: results.flop },
    { result_detail: results.dish },
    { content: both('Opens a window.', '开窗通风。') },
  )
  event('spar', both('A round in the park', '公园里过两招'), at(1040))
    .think('He has been practising. So have I.')
    .phase(shared('sparring', both('Sparring', '切磋')), { result_detail: results.combat })
  event('dinner', both('Dinner out', '下馆子'), at(1100))
    .phase(
      shared('invite_out', both('Who is coming?', '谁一起去？')),
      answers('Amara', 'accepted'),
      answers('Otis', 'declined'),
      { content: both('Otis has a pumpkin to finish.', '奥蒂斯还有个南瓜要吃完。') },
    )
    .phase(
      shared('feast', both('At the table', '饭桌上')),
      { content: both('The dumplings arrive.', '饺子上桌了。') },
      friend('The last one is mine.'),
    )
  event('run', both('A run along the quay', '沿码头跑步'), at(1180))
    .act('ExerciseActivity', 'start', both('Sets off.', '出发。'))
    .later(at(1190))
    .act('ExerciseActivity', 'interrupt', both('Rain, sideways.', '下雨了，横着下。'))

  standalone(at(1260), {
    title: both('Lantern Kitchen today', '灯笼厨房日报'),
    content: both('A good day for soup.', '今天汤卖得好。'),
    detail: details.report,
  })
  standalone(at(1261), {
    category: 'ledger',
    content: both('Wages have been settled.', '工资已结算。'),
    detail: details.wage,
  })
  standalone(at(1262), { content: both('Rents have changed.', '租金有变动。'), detail: details.rent })
  event('home', both('Walking home', '走路回家'), at(1270))
    .think('The long way, past the lanterns.')
    .act('MoveActivity', 'start', both('Turns up the collar.', '竖起衣领。'))
    .later(at(1284))
    .act('MoveActivity', 'tick', both('Finn waits for the lights and waves to Otis.', '小满等着红灯，朝奥蒂斯挥手。'))
  standalone(at(1285), { title: both('Weather', '天气'), content: both('Clear skies tomorrow.', '明天晴。') })
}
