import type { RoleCreationRequest } from '@/app/api/roles'
import type { Locale } from '@/app/messages/catalogue'
import { pickOne } from '../shared/pick-one'

type Gender = RoleCreationRequest['gender']

interface NameList {
  surnames: string[]
  given: Record<Gender, string[]>
  join(surname: string, given: string): string
}

const words = (text: string) => text.split(' ')

const roleNameLists: Record<Locale, NameList> = {
  zh: {
    surnames: words('林 陈 张 李 王 赵 周 吴 刘 杨 黄 孙 沈 许 宋 韩 郑 冯 曹 唐'),
    given: {
      male: words('小明 浩然 宇轩 梓轩 博文 泽宇 皓然 天佑 晓峰 志远'),
      female: words('嘉怡 子涵 思琪 雨萱 欣怡 诗涵 雅琪 梦瑶 雨桐 若曦'),
    },
    join: (surname, given) => surname + given,
  },
  en: {
    surnames: words(
      'Smith Johnson Miller Davis Garcia Brown Wilson Taylor Anderson Thomas Moore Martin Clark Lewis Walker Hall Young King Wright Scott',
    ),
    given: {
      male: words('Liam Noah Mason Ethan Lucas Henry Jack Owen Leo Caleb'),
      female: words('Emma Olivia Ava Sophia Mia Harper Evelyn Chloe Grace Ruby'),
    },
    join: (surname, given) => `${given} ${surname}`,
  },
}

const INITIALS = [...'ABCDEFGHIJKLMNOPQRSTUVWXYZ']

/**
 * Returns a random name that isn't taken: one for the gender if possible, otherwise one for the other gender. If all
 * names are taken, adds an initial to an English name, or returns a taken Chinese name. `takenNames` are in lower case.
 */
export function randomRoleName(locale: Locale, gender: Gender, takenNames: ReadonlySet<string>): string {
  const { surnames, given, join } = roleNameLists[locale]
  const isFree = (name: string) => !takenNames.has(name.toLowerCase())
  const namesWith = (firsts: string[]) => surnames.flatMap((surname) => firsts.map((one) => join(surname, one)))
  const fitting = namesWith(given[gender])
  for (const names of [fitting, namesWith([...given.male, ...given.female])]) {
    const free = names.filter(isFree)
    if (free.length) return pickOne(free)
  }
  if (locale === 'zh') return pickOne(fitting)
  const initialled = fitting.flatMap((name) => INITIALS.map((initial) => name.replace(' ', ` ${initial}. `)))
  const left = initialled.filter(isFree)
  return pickOne(left.length ? left : initialled)
}
