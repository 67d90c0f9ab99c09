/** The four levels of a skill, and how much experience the next level needs. Throws if the config lacks this value. */
import type { GameConfig } from '@/game/core/stores/game-config'

export const proficiencyLadder = ['apprentice', 'skilled', 'proficient', 'master'] as const

type ProficiencyLevel = (typeof proficiencyLadder)[number]

export interface Proficiency {
  level?: string | null // absent: apprentice
  exp: number
}

interface Standing {
  level: ProficiencyLevel
  levelNumber: number // from 1
  next: ProficiencyLevel | null // null for a master
  exp: number
  expText: string // "12.5/100"
  remaining: number // experience to the next level
  percent: number
}

function ladderLevel(level: string | null | undefined): ProficiencyLevel {
  const known = proficiencyLadder.find((step) => step === (level ?? 'apprentice'))
  if (!known) throw new Error(`未知熟练度等级: ${level}`)
  return known
}

export const levelNumber = (level: string | null | undefined): number =>
  proficiencyLadder.indexOf(ladderLevel(level)) + 1

export function formatExp(value: unknown): string {
  if (typeof value !== 'number' || !Number.isFinite(value)) throw new TypeError(`经验必须是有限数字: ${String(value)}`)
  return String(Math.round(value * 100) / 100)
}

type Thresholds = Pick<GameConfig, 'proficiency_exp_thresholds'>

function thresholdOf(skill: string, level: ProficiencyLevel, config: Thresholds): number {
  const tables = config.proficiency_exp_thresholds
  if (!tables) throw new Error('游戏配置缺少 proficiency_exp_thresholds')
  if (!Object.hasOwn(tables, skill)) throw new Error(`游戏配置缺少 ${skill} 的熟练度阈值`)
  const threshold = tables[skill]?.[level]
  if (threshold === undefined) throw new Error(`熟练度 ${skill}/${level} 缺少升级阈值`)
  return threshold
}

export function standingOf(skill: string, { level: stored, exp }: Proficiency, config: Thresholds): Standing {
  const level = ladderLevel(stored)
  const reached = { level, levelNumber: levelNumber(level), exp }
  const next = proficiencyLadder[reached.levelNumber]
  if (!next) return { ...reached, next: null, expText: formatExp(exp), remaining: 0, percent: 100 }
  const threshold = thresholdOf(skill, level, config)
  return {
    ...reached,
    next,
    expText: `${formatExp(exp)}/${threshold}`,
    remaining: Math.max(0, threshold - exp),
    percent: exp >= threshold ? 100 : Math.round((exp / threshold) * 100),
  }
}
