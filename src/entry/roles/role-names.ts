import type { Locale } from '@/app/messages/catalogue'
import { pickOne } from '../shared/pick-one'

interface NameList {
  surnames: string[]
  given: string[]
  join(surname: string, given: string): string
}

const words = (text: string) => text.split(' ')

const roleNameLists: Record<Locale, NameList> = {
  zh: {
    surnames: words('林 陈 张 李 王 赵 周 吴 刘 杨 黄 孙 沈 许 宋 韩 郑 冯 曹 唐'),
    given: words('小明 嘉怡 浩然 子涵 思琪 宇轩 雨萱 梓轩 欣怡 博文 诗涵 泽宇 雅琪 皓然 梦瑶 天佑 晓峰 雨桐 志远 若曦'),
    join: (surname, given) => surname + given,
  },
  en: {
    surnames: words(
      'Smith Johnson Miller Davis Garcia Brown Wilson Taylor Anderson Thomas Moore Martin Clark Lewis Walker Hall Young King Wright Scott',
    ),
    given: words(
      'Emma Liam Olivia Noah Ava Mason Sophia Ethan Mia Lucas Harper Henry Evelyn Jack Chloe Owen Grace Leo Ruby Caleb',
    ),
    join: (surname, given) => `${given} ${surname}`,
  },
}

const INITIALS = [...'ABCDEFGHIJKLMNOPQRSTUVWXYZ']

/** A name that nobody in the city has, as long as there are any; `takenNames` are in lower case. */
export function randomRoleName(locale: Locale, takenNames: ReadonlySet<string>): string {
  const { surnames, given, join } = roleNameLists[locale]
  const isFree = (name: string) => !takenNames.has(name.toLowerCase())
  const names = surnames.flatMap((surname) => given.map((one) => join(surname, one)))
  const free = names.filter(isFree)
  if (free.length) return pickOne(free)
  if (locale === 'zh') return pickOne(names)
  const initialled = names.flatMap((name) => INITIALS.map((initial) => name.replace(' ', ` ${initial}. `)))
  const left = initialled.filter(isFree)
  return pickOne(left.length ? left : initialled)
}
