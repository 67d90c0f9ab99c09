/**
 * The English texts of the card album and its gacha page, looked up by their path, such as
 * `phone.gacha.album`. Names in braces are filled in by the caller, and a bar separates singular
 * from plural.
 */
export default {
  phone: {
    gacha: {
      campaign_active: '{title} live now',
      price_label: 'Single {single} · {count}-pull {multi}',
      spend_sub_campaign: 'Happy-hour spending counts toward the daily cap',
      spend_sub_normal: '{n} regular-hour pull left | {n} regular-hour pulls left',
      duplicates_n: '{n} duplicate to trade | {n} duplicates to trade',
      set_missing_n: '{n} missing',
      card_art_alt: '{name} card art',
      eyebrow: 'Gacha app',
      title_tiles: 'Who is in the next one?',
      campaign_idle: 'Regular hours',
      daily_spend: 'Spent today',
      collected: 'Collected',
      album: 'My album',
      set_complete: 'Set complete',
      missing: 'None',
    },
  },
}
