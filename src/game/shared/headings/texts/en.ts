export default {
  chrome: {
    peek: {
      view_dossier: 'View Character ▸',
    },
  },
  wiki: {
    title: 'City Almanac',
    entries: {
      spectator: {
        title: 'You are a bystander',
      },
      sms: {
        title: 'Texts, calls and sticky notes',
      },
      gift: {
        title: 'Wallet and treats',
      },
      time: {
        title: 'How fast time moves',
      },
      screens: {
        title: 'What to look at',
      },
      work: {
        title: 'Finding work and showing up',
      },
      jobs: {
        title: 'Jobs in town',
      },
      restaurant: {
        title: 'Running a restaurant',
      },
      bar: {
        title: 'Bars',
      },
      singer: {
        title: 'Singer side career',
      },
      gym: {
        title: 'Gyms, training and coaching',
      },
      tailoring: {
        title: 'Making clothes and tailoring studios',
      },
      barbershop: {
        title: 'Styling Salons',
      },
      workshop: {
        title: 'Workshop processing',
      },
      grocery: {
        title: 'Resident-run groceries',
      },
      farm: {
        title: 'Farming',
      },
      fishing: {
        title: 'Fishing',
      },
      stocks: {
        title: 'Trading stocks',
      },
      pets: {
        title: 'Cats & taming',
      },
      housing: {
        title: 'Where they live',
      },
      food: {
        title: 'Eating',
      },
      dish_effects: {
        title: 'Dish effects',
      },
      money: {
        title: 'Money',
      },
      health: {
        title: 'Daily care, illness and injuries',
      },
      stamina: {
        title: 'Energy, sleep and training',
      },
      inner_life: {
        title: 'Personality, mood and memory',
      },
      gacha: {
        title: 'Card gacha and trading',
      },
      marketplace: {
        title: 'Street stalls',
      },
      combat: {
        title: 'Combat and friendly sparring',
      },
      martial: {
        title: 'The Martial Tournament',
      },
      library: {
        title: 'Library and self-study',
      },
      leisure: {
        title: 'Other pastimes',
      },
      contact: {
        title: 'Talking, keeping in touch and Moments',
      },
      bonds: {
        title: 'How relationships form',
      },
      exchange: {
        title: 'Giving, trading, borrowing',
      },
      crime: {
        title: 'Trouble in town',
      },
      campaigns: {
        title: 'Announcements and events',
      },
      news: {
        title: 'News and city bulletins',
      },
    },
  },
  market: {
    title: 'Town market',
  },
  phone: {
    sheet: {
      title: 'Phone',
      comms: 'Messages',
      requests: 'Requests',
    },
    moments: {
      activity: 'Activity',
    },
  },
  dossier: {
    layout: {
      title: 'Arrange',
    },
  },
}
