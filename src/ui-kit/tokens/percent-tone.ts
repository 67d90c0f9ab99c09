/** The colour of a progress bar. */
export const percentTone = (percent: number): 'cinnabar' | 'gold' | 'jade' =>
  percent < 30 ? 'cinnabar' : percent < 70 ? 'gold' : 'jade'
