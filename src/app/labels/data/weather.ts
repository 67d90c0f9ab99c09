/*
 * Pairs the Chinese and English words for seasons and weather, in the order that `enumKeys`
 * returns them.
 */
import type { Labels } from './labels'

export const Season = {
  spring: ['春天', 'spring'],
  summer: ['夏天', 'summer'],
  autumn: ['秋天', 'autumn'],
  winter: ['冬天', 'winter'],
} satisfies Labels

export const Weather = {
  sunny: ['晴天', 'sunny'],
  cloudy: ['多云', 'cloudy'],
  rainy: ['雨天', 'rainy'],
  stormy: ['暴风雨', 'stormy'],
  snowy: ['雪天', 'snowy'],
} satisfies Labels
