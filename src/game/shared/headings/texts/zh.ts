export default {
  chrome: {
    peek: {
      view_dossier: '查看角色信息 ▸',
    },
  },
  wiki: {
    title: 'Dalmora百科',
    entries: {
      spectator: {
        title: '你是旁观者',
      },
      sms: {
        title: '短信、电话与便利贴',
      },
      gift: {
        title: '钱包与请客',
      },
      time: {
        title: '时间过得多快',
      },
      screens: {
        title: '看什么',
      },
      work: {
        title: '找工作与上班',
      },
      jobs: {
        title: '城里有哪些岗位',
      },
      restaurant: {
        title: '开餐厅',
      },
      bar: {
        title: '酒吧',
      },
      singer: {
        title: '歌手副业',
      },
      gym: {
        title: '开馆、健身与私教',
      },
      tailoring: {
        title: '做衣服与服装工作室',
      },
      barbershop: {
        title: '造型沙龙',
      },
      workshop: {
        title: '作坊加工',
      },
      grocery: {
        title: '角色超市',
      },
      farm: {
        title: '种田',
      },
      fishing: {
        title: '钓鱼',
      },
      stocks: {
        title: '炒股',
      },
      pets: {
        title: '养猫与驯兽',
      },
      housing: {
        title: '住哪',
      },
      food: {
        title: '吃饭',
      },
      dish_effects: {
        title: '菜品特效',
      },
      money: {
        title: '钱',
      },
      health: {
        title: '身体照料、疾病与外伤',
      },
      stamina: {
        title: '体力、睡眠与锻炼',
      },
      inner_life: {
        title: '性格、心情与记忆',
      },
      gacha: {
        title: '抽卡集换',
      },
      marketplace: {
        title: '集市摆摊',
      },
      combat: {
        title: '战斗与友好切磋',
      },
      martial: {
        title: '武道大会',
      },
      library: {
        title: '图书馆与自学',
      },
      leisure: {
        title: '其他消遣',
      },
      contact: {
        title: '说话、联系与朋友圈',
      },
      bonds: {
        title: '关系怎么来',
      },
      exchange: {
        title: '赠送、交易、借钱',
      },
      crime: {
        title: '城里的坏事',
      },
      campaigns: {
        title: '全城公告与活动',
      },
      news: {
        title: '新闻与城市快讯',
      },
    },
  },
  market: {
    title: '城里行情',
  },
  phone: {
    sheet: {
      title: '手机',
      comms: '通讯',
      requests: '请求',
    },
    moments: {
      activity: '互动',
    },
  },
  dossier: {
    layout: {
      title: '调整摆放',
    },
  },
}
