export interface LocalText {
  zh: string
  en: string
}
interface HairstyleDescription {
  id: number // the resident's hair_style
  name: LocalText
  description: LocalText
  group: LocalText
  colors: { id: number; name: LocalText }[] // `id`: the `hair_variant` of residents with this colour
}

const text = (en: string, zh: string): LocalText => ({ zh, en })
const colours = (...names: LocalText[]) => names.map((name, i) => ({ id: i + 1, name }))

const NATURAL = colours(
  text('Golden brown', '金棕'),
  text('Light brown', '浅棕'),
  text('Chestnut', '栗棕'),
  text('Dark brown', '深棕'),
  text('Silver', '银灰'),
  text('Ash brown', '灰褐'),
  text('Blue black', '蓝黑'),
)
const VIVID = colours(
  text('Pink', '樱粉'),
  text('Green', '草绿'),
  text('Sky blue', '浅蓝'),
  text('Royal blue', '宝蓝'),
  text('Bright yellow', '亮黄'),
  text('Red', '朱红'),
)
const GROUPS = {
  Short: text('Short', '短发'),
  Medium: text('Medium', '中长发'),
  Long: text('Long', '长发'),
  Vivid: text('Vivid', '彩色发型'),
}

type Row = [group: keyof typeof GROUPS, nameEn: string, nameZh: string, textEn: string, textZh: string]
/** In the order of the numbers in `hair_style`, so a new style goes last. */
const STYLES: Row[] = [
  ['Short', 'Tousled crop', '蓬松短发', 'A tousled short cut with broken bangs', '短发蓬松，额前有碎刘海'],
  ['Short', 'Swept-up crop', '上扬短发', 'Short hair swept up to one side', '额前向一侧扬起，露出额头'],
  ['Medium', 'Side-part fringe', '偏分垂发', 'A side part with a longer fringe on one side', '偏分刘海，一侧垂得较长'],
  ['Medium', 'Rounded bob', '圆弧波波', 'A rounded crown with sides framing the cheeks', '圆弧发顶，两侧贴近脸颊'],
  ['Short', 'Layered crop', '碎层短发', 'A layered crop with flicked-out sides', '短发分层，侧边略微外翘'],
  ['Short', 'Close crop', '贴头短发', 'A compact close cut with a slight side part', '发量轮廓紧凑，额前轻微偏分'],
  ['Medium', 'Parted bob', '中分短波波', 'A parted bob curving around the face', '中间分开，两侧弧形包脸'],
  ['Short', 'Full swept fringe', '蓬松横刘海', 'A full crown with a broad swept fringe', '发顶宽而蓬松，刘海横向铺开'],
  ['Long', 'Long side part', '侧分长直发', 'Long straight hair with a side part', '顺直长发垂在一侧，额前偏分'],
  ['Short', 'Slanted fringe', '斜刘海短发', 'A slanted fringe with neat short sides', '斜向刘海，侧边短而整齐'],
  ['Short', 'Spiky crop', '尖翘短发', 'Pointed tufts rising from the crown and sides', '顶部和侧边有明显上翘发束'],
  ['Short', 'Flat crop', '平顶短发', 'A flat crown with a short projecting fringe', '发顶较平，前额一束向侧面伸出'],
  ['Short', 'Messy fringe', '凌乱碎发', 'Separated wisps form a loose messy fringe', '刘海分成数缕，轮廓有些凌乱'],
  ['Short', 'Neat crop', '整齐短发', 'Close short hair with a tidy fringe', '贴头的短发，刘海平整'],
  ['Long', 'Straight drape', '顺直披发', 'Straight hair draping down from the crown', '顺直发丝从头顶垂下，侧边较长'],
  ['Short', 'Light crop', '轻薄短发', 'A light short cut with a softly parted fringe', '短而轻薄，额前自然分开'],
  ['Short', 'High quiff', '高蓬前额', 'A raised quiff above closely cut sides', '前额一束明显抬高，侧边收短'],
  [
    'Medium',
    'Side-swept bob',
    '偏分短波波',
    'A sloping side fringe with a cheek-length side',
    '偏分刘海斜落，一侧包住脸颊',
  ],
  [
    'Short',
    'Soft rounded crop',
    '圆润短发',
    'A soft rounded crown with short wispy bangs',
    '圆润发顶，细碎刘海落在额前',
  ],
  [
    'Short',
    'Straight fringe crop',
    '利落平刘海',
    'A crisp short cut with a straight fringe',
    '短发轮廓利落，额前横向刘海',
  ],
  [
    'Medium',
    'Flicked layers',
    '外翘碎层',
    'Angular layers with outward-flicking sides',
    '两侧发束外翘，顶部轮廓有棱角',
  ],
  ['Short', 'Side sweep', '侧扫短发', 'A side-swept fringe with wispy sides', '刘海向一侧扫去，侧边有碎发'],
  ['Short', 'Heavy fringe crop', '厚刘海短发', 'A full fringe with slightly longer sides', '厚刘海铺在额前，侧边稍长'],
  [
    'Medium',
    'Parted layers',
    '偏分碎层',
    'Short parted layers falling softly at the sides',
    '偏分的短层次，侧边自然下垂',
  ],
  [
    'Medium',
    'Smooth side part',
    '柔顺侧分',
    'A smooth crown and flowing side-parted fringe',
    '发顶平顺，偏分刘海与侧发连成一片',
  ],
  ['Short', 'Lifted side sweep', '蓬松侧扫', 'A lifted fringe brushed to the side', '前额蓬起并向一侧梳去'],
  [
    'Vivid',
    'Vivid straight hair',
    '彩色长直发',
    'Bright straight hair with a rounded crown and long sides',
    '明亮长直发，圆润发顶与长侧发',
  ],
  [
    'Vivid',
    'Vivid double buns',
    '彩色双髻',
    'Two small top buns above long side sections',
    '顶部两团小发髻，侧边留长发',
  ],
  [
    'Vivid',
    'Vivid pointed tufts',
    '彩色尖束',
    'Raised pointed side tufts and a sloping fringe',
    '两侧上扬的尖发束，额前斜落刘海',
  ],
]

export const hairstyleDescriptions: HairstyleDescription[] = STYLES.map(
  ([group, nameEn, nameZh, textEn, textZh], i) => ({
    id: i + 1,
    name: text(nameEn, nameZh),
    description: text(textEn, textZh),
    group: GROUPS[group],
    colors: group === 'Vivid' ? VIVID : NATURAL,
  }),
)
