/**
 * Supplies the Chinese teasers and recap texts under the same keys as the English ones, so a
 * lookup by entry id works in both languages. Keys and the `{n}` in `recap_all` must stay as they
 * are; only the words differ. The blurbs are written freely and not translated word for word: for
 * `stamina`, English speaks of the night before, and Chinese of resting when tired and training to
 * get stronger. When an entry changes its meaning, each language has to be reworded by itself.
 */
export default {
  wiki: {
    recap_title: '你可能想知道',
    recap_all: '全部 {n} 条',
    recap_all_side: '目录',
    catalog_missing: '造型图鉴没能加载出来。',
    entries: {
      spectator: {
        blurb: '日子由居民自己过，你在一旁陪着。',
      },
      sms: {
        blurb: '说句话、留张条，回不回随人家。',
      },
      gift: {
        blurb: '手头紧的时候，帮上一把。',
      },
      time: {
        blurb: '你不在的时候，城里的钟也在走。',
      },
      screens: {
        blurb: '回顾、经历、现场，三种看法。',
      },
      work: {
        blurb: '找份活，按时到，领工钱。',
      },
      jobs: {
        blurb: '从后厨到写字楼，都缺人。',
      },
      restaurant: {
        blurb: '定菜单，雇人手，等客来。',
      },
      bar: {
        blurb: '入夜以后，杯子里都是故事。',
      },
      singer: {
        blurb: '写自己的歌，唱给全城听。',
      },
      gym: {
        blurb: '自己练，也可以带别人练。',
      },
      tailoring: {
        blurb: '从一团棉花到一身新衣。',
      },
      barbershop: {
        blurb: '进去一个样，出来另一个样。',
      },
      workshop: {
        blurb: '把地里的收成变成货。',
      },
      grocery: {
        blurb: '进货、标价，做街坊的生意。',
      },
      farm: {
        blurb: '翻地、浇水，等一个好收成。',
      },
      fishing: {
        blurb: '钓上来的也许是晚饭，也许是靴子。',
      },
      stocks: {
        blurb: '行情有涨有跌，盈亏自己担。',
      },
      pets: {
        blurb: '家里多一张嘴，也多一个伴。',
      },
      housing: {
        blurb: '有个落脚处，才睡得踏实。',
      },
      food: {
        blurb: '自己做、下馆子，或者叫外卖。',
      },
      dish_effects: {
        blurb: '有些菜，不只是管饱。',
      },
      money: {
        blurb: '从哪儿来，又花到哪儿去。',
      },
      health: {
        blurb: '身体会记账，照顾好它。',
      },
      stamina: {
        blurb: '累了就得歇，练了才有劲。',
      },
      inner_life: {
        blurb: '心里在想什么，又记住了什么。',
      },
      gacha: {
        blurb: '总差那么一张，就集齐了。',
      },
      marketplace: {
        blurb: '支个摊，把多余的东西卖掉。',
      },
      combat: {
        blurb: '有的是切磋，有的是动真格。',
      },
      martial: {
        blurb: '一轮一轮打，打出一个冠军。',
      },
      library: {
        blurb: '安静坐一下午，学点真本事。',
      },
      leisure: {
        blurb: '什么都不为的时间，也很要紧。',
      },
      contact: {
        blurb: '见面聊，发短信，刷朋友圈。',
      },
      bonds: {
        blurb: '从点头之交，到无话不谈。',
      },
      exchange: {
        blurb: '有来有往，有借有还。',
      },
      crime: {
        blurb: '不是人人都守规矩，好在有警察。',
      },
      campaigns: {
        blurb: '这周城里有什么热闹。',
      },
      news: {
        blurb: '城里的事，总有人写下来。',
      },
    },
  },
}
