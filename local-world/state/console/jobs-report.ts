/*
 * Works out from the money ledger what each job paid, how many hours that stands for and how many
 * customers were served. jobsReport and jobPeople cut the ledger to their days, and stintsOf then
 * picks out the lines that belong to each present holder of a job. workOf turns such stints into
 * figures, for a whole job in jobRow or for one person in jobPeople. Nothing is stored: attendance
 * is inferred from pay, so a day without a payment counts as a day not worked.
 */
import type { JobMetric, JobPeoplePage, JobReportRow, JobsReport } from '@/app/api/admin-records'
import { hoursOf, isPosting, postingOf, POSTINGS, type PostingId } from '../../catalogue/work/jobs'
import { dayOf, gameTime } from '../../ground/game-time'
import type { Resident, World } from '../../memory'
import { onDay } from '../money/ledger-lines'
import type { Job, MoneyLine } from '../records'
import { vacanciesOf } from '../work/job-board'
import { jobTitle } from '../work/jobs'
import { isOnShift } from '../work/shifts'
import { daysFrom, distinct, during, groupsOf, largestFirst, rounded, sum, volumeOf } from './sums'

/** For jobs with customers: the name and unit of the service. Each payment by a customer counts as one service. */
const SERVICES: Partial<Record<PostingId, [label: string, unit: string]>> = {
  'job:service.waiter': ['接待', '单'],
  'job:service.cashier': ['结账', '单'],
  'job:service.chef_morning': ['出餐', '份'],
  'job:service.chef_evening': ['出餐', '份'],
}

interface Stint {
  me: Resident
  job: Job
  pay: MoneyLine[] // what the job is paid with: wages, lesson fees or crop sales
  wages: MoneyLine[] // without lesson fees and crop sales
  served: MoneyLine[]
}

/**
 * Lines are seen from the resident's side, so a negative amount is money spent at the place.
 */
const customersAt = (lines: MoneyLine[], places: string[]) =>
  lines.filter(({ party, amount }) => amount < 0 && places.includes(party))

function stintsOf({ residents }: World, lines: MoneyLine[], posting: PostingId): Stint[] {
  return Object.values(residents).flatMap((me) => {
    const { job } = me
    if (job?.posting !== posting) return []
    // Jobs without a paidAs are paid by system wage. For the others `pay` holds lines of another
    // kind, and `wages` ends up empty.
    const { paidAs = 'system_wage' } = postingOf(posting)
    const pay = lines.filter(({ who, kind }) => who === me.id && kind === paidAs)
    const wages = pay.filter(({ kind }) => kind === 'system_wage')
    const worked = new Set(pay.map(({ at }) => dayOf(at)))
    // A payment counts as served if somebody else made it at the workplace, on a day the worker
    // was paid for, within the shift's hours. The paid days already settle which days were worked,
    // so the job's own weekly pattern is overridden with 'every_day'.
    const served = (SERVICES[posting] ? customersAt(lines, [job.place]) : []).filter(
      ({ who, at }) => who !== me.id && worked.has(dayOf(at)) && isOnShift({ ...job, days: 'every_day' }, at),
    )
    return { me, job, pay, wages, served }
  })
}

/**
 * Gives one settlement per paid day. Hours are derived from the pay: 120 at 20 an hour is 6 hours,
 * and on an 8-hour shift the ratio is 0.75. Pay above a full shift raises the hours, but the ratio
 * stops at 1. Jobs done at one's own pace count the job's full hours.
 */
const settlementsOf = ({ job, pay }: Stint) =>
  groupsOf(pay, ({ at }) => dayOf(at)).map(([, lines]) => {
    const { hourly, ownPace } = postingOf(job.posting)
    const hours = ownPace ? hoursOf(job) : volumeOf(lines) / hourly
    return { hours, ratio: Math.min(1, hours / hoursOf(job)) }
  })

function workOf(posting: PostingId, stints: Stint[]) {
  const settlements = stints.flatMap(settlementsOf)
  // Two colleagues on the same shift both hold the same payment line. The Set compares the line
  // objects themselves, so the job counts that customer once.
  const served = [...new Set(stints.flatMap((stint) => stint.served))]
  // Without settlements the average would be 0 / 0, so the ratio is null instead.
  const isRated = !postingOf(posting).ownPace && settlements.length > 0
  const service = SERVICES[posting]
  const metrics: JobMetric[] = [{ key: 'shifts', label: '出勤', value: settlements.length, unit: '人日' }]
  if (service) metrics.push({ key: 'served', label: service[0], value: served.length, unit: service[1] })
  return {
    amounts: {
      income: sum(stints, ({ wages }) => volumeOf(wages)),
      wages_owed: 0,
      performance_ratio: isRated ? rounded(sum(settlements, ({ ratio }) => ratio) / settlements.length, 2) : null,
    },
    hours: rounded(sum(settlements, ({ hours }) => hours)),
    settlements: settlements.length,
    services: served.length,
    customers: distinct(served, ({ who }) => who),
    metrics,
  }
}

function jobRow(world: World, lines: MoneyLine[], posting: PostingId, covered_days: number): JobReportRow {
  const stints = stintsOf(world, lines, posting)
  const { amounts, hours, settlements, services, customers, metrics } = workOf(posting, stints)
  const { ownPace } = postingOf(posting)
  const serves = posting in SERVICES
  const places = stints.map(({ job }) => job.place)
  // Counts what residents spent at these workplaces at any hour. The served lines are a subset of
  // these, so other_services can't go below 0.
  const requested = serves ? customersAt(lines, places).length : 0
  const paid = { system_paid: amounts.income, employer_paid: 0, attendance_hours: hours }
  return {
    posting_id: posting,
    title: jobTitle(posting).zh,
    period_roles: stints.filter(({ pay }) => pay.length).length,
    employed: stints.length,
    ...vacanciesOf(world, posting),
    amounts: covered_days ? { ...amounts, ...paid, settlement_count: ownPace ? 0 : settlements } : null,
    performance_applicable: !ownPace,
    metrics: covered_days ? metrics : [],
    demand: serves && covered_days && stints.length ? { requested, system_fallback: 0 } : null,
    customers,
    service_applicable: serves,
    employee_services: services,
    other_services: requested - services,
    covered_days,
    performance_note: ownPace
      ? `${ownPace.zh}，没有固定班次，不计绩效。`
      : '每个计薪日的工时除以班次时长，最高 100%，再对各日取平均。',
    demand_note: serves ? '需求是居民在工作地点的每一笔消费；发生在员工班次内的算员工完成。' : '这个职业不统计顾客。',
    gaps: [...(stints.length ? [] : ['当前无人任职，没有可统计的工作地点。']), '已离城居民的工资不再归到职业名下。'],
  }
}

/** A report on several days leaves out today, which isn't over yet. */
export function jobsReport(world: World, days: number): JobsReport {
  const today = dayOf(world.time)
  // With today = 20, a report on 1 day covers day 20, and one on 7 days covers days 13 to 19. If
  // the ledger starts on day 15, covered_days is 5, and days 13 and 14 still appear in `daily`,
  // with a null income.
  const end_day = days === 1 ? today : today - 1
  const start_day = end_day - days + 1
  const covered = daysFrom(Math.max(start_day, world.ledger.firstDay), end_day)
  const lines = during(world.ledger.money, start_day, end_day)
  const postings = Object.keys(POSTINGS).filter(isPosting)
  // The stints are worked out once per job here, and incomeOn then only splits their wages by day.
  const wages = postings.map((id) => ({ id, paid: stintsOf(world, lines, id).flatMap((stint) => stint.wages) }))
  const incomeOn = (day: number) => Object.fromEntries(wages.map(({ id, paid }) => [id, volumeOf(onDay(paid, day))]))
  const everybody = Object.values(world.residents)
  const jobs = postings.map((posting) => jobRow(world, lines, posting, covered.length))
  return {
    snapshot_game_datetime: gameTime(world.time).current_datetime,
    days,
    full_days: covered.filter((day) => day < today).length,
    covered_days: covered.length,
    start_day,
    end_day,
    employed_roles: everybody.filter(({ job }) => job).length,
    resident_roles: everybody.length,
    jobs: largestFirst(jobs, ({ amounts }) => amounts?.income ?? 0),
    daily: daysFrom(start_day, end_day).map((day_number) => ({
      day_number,
      income: covered.includes(day_number) ? incomeOn(day_number) : null,
      complete: covered.includes(day_number) && day_number < today,
    })),
  }
}

/** The residents with this job who were paid in the `days` up to `lastDay`, those with the highest wages first. */
export function jobPeople(world: World, posting: PostingId, days: number, lastDay: number): JobPeoplePage['items'] {
  const lines = during(world.ledger.money, lastDay - days + 1, lastDay)
  const paid = stintsOf(world, lines, posting).filter(({ pay }) => pay.length)
  const people = paid.map((stint) => {
    const { me, job } = stint
    // Each person is counted alone here, so a payment during a shared shift counts for both
    // colleagues. Their figures can add up to more than the job's row.
    const { amounts, settlements, metrics, customers } = workOf(posting, [stint])
    // The id is built from the number at the end of the resident's id: role_12 gives 00000012,
    // followed by the posting.
    const employment_id = `${me.id.split('_').at(-1)!.padStart(8, '0')}-${posting}`
    const who = { employment_id, role_id: me.id, name: me.name, workplace_id: job.place }
    return { ...who, covered_days: settlements, amounts, metrics, customers }
  })
  return largestFirst(people, ({ amounts }) => amounts.income)
}
