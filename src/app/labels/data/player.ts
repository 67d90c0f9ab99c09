/*
 * Puts into words what the player does and how it ends: gestures, calls, urgent messages, requests
 * to clear things out, and reports. Each table is plain data that maps a key to a Chinese and an
 * English text. Many of the texts are told from the player's side, where "you" is the player and
 * "they" the resident.
 */
import type { Labels } from './labels'

export const PlayerGesture = {
  pat_head: ['摸头', 'Head pat'],
  hug: ['拥抱', 'Hug'],
  kiss: ['亲吻', 'Kiss'],
  flick_forehead: ['弹脑门', 'Forehead flick'],
  pinch_cheek: ['捏脸', 'Cheek pinch'],
} satisfies Labels

/**
 * unavailable means that the gesture never arrived, expired that it arrived but got no answer in
 * time.
 */
export const PlayerInteractionOutcome = {
  accepted: ['接受了', 'Accepted'],
  declined: ['婉拒了', 'Declined'],
  unavailable: ['没能送达', 'Unavailable'],
  expired: ['没等到回应', 'No answer in time'],
  already_wearing: ['正穿着', 'Already wearing it'],
} satisfies Labels

export const PlayerCallPhase = {
  ringing: ['响铃中', 'Ringing'],
  talking: ['通话中', 'On the call'],
  ended: ['已结束', 'Ended'],
} satisfies Labels

/**
 * unreachable and player_cancelled tell the player that the use was refunded, so they fit only
 * calls that give it back. player_hung_up is for a call that had connected and makes no such
 * promise.
 */
export const PlayerCallEndReason = {
  rejected: ['对方拒接', 'Declined'],
  role_hung_up: ['对方挂断', 'They hung up'],
  player_hung_up: ['你挂断了', 'You hung up'],
  role_line_limit: ['时间到，对方挂断', "Time's up; they hung up"],
  player_timeout: ['你太久没说话，对方挂断', 'You went quiet, so they hung up'],
  unreachable: ['没有接通，次数已退回', "Couldn't get through; the use was refunded"],
  player_cancelled: ['接通前你挂断了，次数已退回', 'You hung up before it connected; the use was refunded'],
  cancelled: ['通话中断', 'The call was cut off'],
} satisfies Labels

export const UrgentSmsOutcome = {
  interrupted: ['已打断手头的事', 'Interrupted them'],
  delivered: ['已送达', 'Delivered'],
  downgraded: ['转为普通短信', 'Sent as a normal message'],
} satisfies Labels

export const DeclutterKind = {
  clothing: ['衣物', 'clothes'],
  song: ['歌曲', 'songs'],
  recipe: ['菜谱', 'recipes'],
  drink: ['酒谱', 'drink recipes'],
} satisfies Labels

/**
 * Only accepted and declined are real answers; the other outcomes end the request without a
 * decision.
 */
export const DeclutterOutcome = {
  accepted: ['同意了', 'They agreed'],
  declined: ['没同意', 'They declined'],
  expired: ['没等到回应', 'No answer in time'],
  blocked: ['上一个请求还没处理', 'An earlier request was still open'],
  nothing_left: ['东西已经不在了', 'Everything was already gone'],
} satisfies Labels

/**
 * The English is in lower case, while the reasons below start with a capital.
 */
export const ReportTargetKind = {
  role: ['角色', 'resident'],
  moment_post: ['朋友圈帖子', 'moment'],
  moment_comment: ['朋友圈评论', 'comment on a moment'],
  newspaper_article: ['报纸文章', 'newspaper article'],
} satisfies Labels

export const ReportReason = {
  harassment: ['骚扰或霸凌', 'Harassment or bullying'],
  sexual: ['色情内容', 'Sexual content'],
  violence_or_self_harm: ['暴力或自伤', 'Violence or self-harm'],
  hate: ['仇恨言论', 'Hate speech'],
  spam_or_scam: ['垃圾信息或诈骗', 'Spam or scam'],
  impersonation_or_privacy: ['冒充他人或泄露隐私', 'Impersonation or privacy'],
  other: ['其他', 'Something else'],
} satisfies Labels

export const ReportStatus = {
  open: ['待处理', 'open'],
  reviewed: ['已处理', 'reviewed'],
  dismissed: ['已驳回', 'dismissed'],
} satisfies Labels
