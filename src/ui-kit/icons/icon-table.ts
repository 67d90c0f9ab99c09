/** Which icons there are, and the words, emoji and symbols by which screens and the backend ask for them. */

const words = (text: string): string[] => text.trim().split(/\s+/)

const ICONS = words(`
  achievement activity air_conditioner announcement apartment autumn bank bar_prep bed bell broom calendar cart cat chef
  clock cloud cocktail cocktail_shaker coffee computer contacts cooking cotton cow credit delivery downtown drink
  drink_research energy exchange farm farm_building fire fishing flag gacha game gift globe group gym haircut hardship
  health heart hen hourglass housing ice_cream indigo jobs key laundry leisure lock log mail map marketplace martial
  meal medical menu message mind money mood moon music needle news office park paw pig pin plate plug police rain
  receipt restaurant robot_vacuum scratch search settings shoe shop_building singer sleep snack snow songbook
  songwriting spectator spring star stocks storage store storm sun supply tailoring television vacuum_cleaner warning
  water winter
`)
const DOCK_ICONS = words('backpack phone role wiki player')
const ITEM_KINDS = words(
  'food medicine clothing card book appliance seed tool collectible misc fish vegetable pork salt',
)

const inFolder = (folder: string, names: string[]) =>
  names.map((name): [string, string] => [name, `../assets/${folder}/${name}.png`])

/** Registry name → its picture's path, as `import.meta.glob` names it. */
export const ICON_REGISTRY: ReadonlyMap<string, string> = new Map([
  ...inFolder('icons', ICONS),
  ...inFolder('dock', DOCK_ICONS),
  ...inFolder('items', ITEM_KINDS),
])

// Each line has a registry name, then the words, emoji and symbols that mean this icon. Leave out the emoji's variation
// selectors, because `resolveIcon` removes them before it looks up a name.
const ALIAS_LINES = `
  achievement 🏆
  activity ◈
  announcement 📣
  autumn 🍂
  backpack inventory 🎒
  bank 🏦
  bed 🛏
  bell 🔔
  book ▤ 📚
  broom 🧹
  calendar 📅
  cart shopping 🛒
  cat 🐈\u200D⬛ 🐈 🐱
  chef 🧑\u200D🍳
  clock ⏱ 🕐
  clothing clothing_item 👕 👔
  cloud cloudy ⛅ ☁
  cocktail 🍸
  coffee ☕
  contacts contact 📇 📞 ☎
  cooking 🍳
  credit 💳
  delivery 🛵
  drink 🥤
  energy ⚡
  exchange 🤝
  farm 🌾
  farm_building 🏭
  fire 🔥
  fish 🐟
  fishing 🎣
  food 🍚 🍖
  gacha 🎴
  game 🎮
  gift 🎁
  globe 🌐 🌍
  group people moments 👥
  gym 🏋 💪
  haircut ✂
  hardship 🥀
  health body 🩺 🤒
  heart ❤ 💕 ♡
  hen 🐔
  hourglass ⌛ ⏳
  housing home 🏠 ⌂
  ice_cream 🍦
  jobs work 💼
  key 🔑
  leisure 🎈
  lock 🔒
  log 📜 ☰
  mail mail_empty requests 📬 📭 📩 ✉
  map 🗺
  marketplace 🏷
  martial combat 🥊
  medical 🏥
  medicine 💊
  menu 🍱
  message chat comms 💬
  mind 🧠
  misc parcel 📦
  money assets 💰 💴
  mood 💭
  moon 🌙
  music 🎵
  needle 🪡
  news 📰
  phone 📱
  pin ⌖ location 📍
  plate 🍽
  plug 🔌
  police justice 🚔 🚨
  pork 🥩
  rain rainy 🌧
  receipt 🧾
  restaurant 🍜
  role 🗂 👤
  salt 🧂
  scratch 🎟 🎫
  search ⌕ 🔎 🔍
  seed 🌱
  settings ⚙
  singer singing 🎤
  sleep 😴
  snow snowy 🌨
  spectator 👀
  spring 🌸
  star skill ✨ ✦
  stocks 📈
  store shop my_business 🏪
  storm stormy ⛈
  sun routine sunny summer ☀ 🌅
  supply 🧴
  tailoring 🧵
  vegetable 🥬
  warning safety ⚠
  water 💧
  wiki 📖
  winter ❄
`
export const ICON_ALIASES: ReadonlyMap<string, string> = new Map(
  ALIAS_LINES.trim()
    .split('\n')
    .flatMap((line) => {
      const [target = '', ...keys] = words(line)
      return keys.map((key): [string, string] => [key, target])
    }),
)

export const ICON_GLYPHS: ReadonlyMap<string, string> = new Map([
  ...Object.entries({
    info: 'i',
    check: '✓',
    close: '×',
    back: '←',
    next: '→',
    up: '↑',
    down: '↓',
    plus: '+',
    minus: '−',
    expand: '▾',
    collapse: '▸',
    more: '…',
    pause: 'Ⅱ',
    play: '▶',
    category: '◇',
    '＋': '+',
    '－': '−',
    '✔': '✓',
    '✗': '×',
    '✕': '×',
    '-': '−',
    '⏸': 'Ⅱ',
  }),
  ...words('‹ › ⇄ ◎ ✓ × + − ← → ↑ ↓ ↗ ↙ ↻ ▸ ▾ ▴ ▹ ◂ ▶ ▷ ◆ ◇ ■ □ ● ○ · • ▦ ▣ ▥ ▧ ◐ ◌ ! ? … ⋯ “ ♙ ♧ $ ¥').map(
    (glyph): [string, string] => [glyph, glyph],
  ),
])

export const businessKindIconMap: Readonly<Record<string, string>> = Object.freeze({
  restaurant: 'store',
  gym: 'gym',
  tailor_studio: 'tailoring',
  barbershop: 'haircut',
  workshop: 'farm_building',
  furniture_workshop: 'farm_building',
  grocery: 'cart',
  bar: 'cocktail',
})
