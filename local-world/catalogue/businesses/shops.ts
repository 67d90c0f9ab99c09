/** The businesses that a resident can own. Nobody can enter them: their sales are computed each night. */
import type { BusinessKind } from '@/app/api/business-records'
import { say, type Pair } from '../../ground/words'

interface ShopKind {
  name: Pair
  customers: number // on a usual day
  ticket: number // what each customer pays
  supplies: number // what supplies cost, as a fraction of the takings
  rent: number // per day
  wage: number // per day, for each employee
  staff: Pair[]
}

export const SHOPS: Record<BusinessKind, ShopKind> = {
  restaurant: {
    name: say("Auntie's Kitchen", '姑妈小厨'),
    customers: 18,
    ticket: 22,
    supplies: 0.35,
    rent: 40,
    wage: 60,
    staff: [say('Old Tang', '老唐'), say('Pia', '小皮')],
  },
  bar: {
    name: say('The Blue Note', '蓝调小馆'),
    customers: 10,
    ticket: 20,
    supplies: 0.3,
    rent: 45,
    wage: 70,
    staff: [say('Nico', '阿尼')],
  },
  gym: {
    name: say('Second Wind', '再来一组'),
    customers: 9,
    ticket: 15,
    supplies: 0.05,
    rent: 50,
    wage: 55,
    staff: [say('Coach Vera', '薇教练')],
  },
  grocery: {
    name: say('Odds and Onions', '葱头杂货'),
    customers: 20,
    ticket: 9,
    supplies: 0.7,
    rent: 30,
    wage: 0,
    staff: [],
  },
  barbershop: {
    name: say('A Cut Above', '顶上功夫'),
    customers: 6,
    ticket: 20,
    supplies: 0.08,
    rent: 30,
    wage: 60,
    staff: [say('Sal', '阿萨')],
  },
  tailor_studio: {
    name: say('The Spare Button', '备用纽扣'),
    customers: 4,
    ticket: 15,
    supplies: 0.1,
    rent: 30,
    wage: 0,
    staff: [],
  },
  workshop: {
    name: say('The Little Mill', '小磨坊'),
    customers: 8,
    ticket: 6,
    supplies: 0.1,
    rent: 25,
    wage: 0,
    staff: [],
  },
  furniture_workshop: {
    name: say('Four Good Legs', '四条好腿'),
    customers: 3,
    ticket: 75,
    supplies: 0.4,
    rent: 40,
    wage: 70,
    staff: [say('Master Lu', '鲁师傅')],
  },
}

export const DAYS_OF_LOSS_ALLOWED = 7
