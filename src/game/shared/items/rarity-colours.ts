import { reportDisplayGap } from '@/app/labels/display-gaps'

type RarityStyle = Record<'--rarity-color' | '--rarity-rgb' | '--rarity-shadow', string>

const styleOf = (colour: string, shadow = 'none'): RarityStyle => ({
  '--rarity-color': `var(--px-${colour})`,
  '--rarity-rgb': `var(--px-${colour}-rgb)`,
  '--rarity-shadow': shadow,
})

const [common, rare, epic] = [styleOf('cream'), styleOf('blue'), styleOf('purple')]
const legendary = styleOf('orange', '0 var(--px-space-2) 0 var(--px-shade)')

function palette(gap: string, styles: Record<string, RarityStyle>) {
  const byRarity = new Map(Object.entries(styles))
  return (rarity: string | null | undefined): RarityStyle => {
    const style = byRarity.get(rarity ?? '')
    if (!style) reportDisplayGap(gap, rarity ?? '')
    return style ?? common
  }
}

export const cardRarityStyle = palette('card.rarity_color', { common, rare, epic, legendary })
export const dishRarityStyle = palette('dish.rarity_color', { common, refined: rare, exquisite: epic, legendary })
