/** A player reports something that a resident has written, or the resident itself. */
import { ReportReason } from '@/app/labels/data/player'
import { keysOf } from '@/app/labels/keys-of'
import { refuse } from '../../ground/refusal'
import type { Resident, World } from '../../memory'
import { postsOf, sofar } from '../../state/phone/moments'
import { articleById } from '../../state/phone/newspaper'
import { fileReport, type Report } from '../../state/player/reported-content'
import type { Operations } from '../operation'

type Found = [author: Resident | undefined, content: string] | undefined

const TARGETS: Record<Report['kind'], (world: World, id: string) => Found> = {
  moment_post(world, id) {
    const posted = postsOf(world).find(({ post }) => String(post.id) === id)
    return posted && [posted.author, posted.post.content[world.locale]]
  },
  moment_comment(world, id) {
    const comments = postsOf(world).flatMap(({ post }) => sofar(world, post.comments))
    const comment = comments.find((written) => String(written.id) === id)
    return comment && [world.residents[comment.by], comment.content[world.locale]]
  },
  newspaper_article(world, id) {
    const article = articleById(world, Number(id))
    return article && [world.residents[article.author_role_id], [article.title, ...article.paragraphs].join('\n')]
  },
  role(world, id) {
    const resident = Object.values(world.residents).find((other) => other.id === id)
    return resident && [resident, resident.name]
  },
}

export const reporting: Operations = {
  'POST /game/report': ({ town, account, body, played }) => {
    const { world, resident } = played(body.text('reporter_role_id'))
    const kind = body.oneOf('target_kind', ['moment_post', 'moment_comment', 'newspaper_article', 'role'])
    const [target, reason, note] = [
      body.text('target_id'),
      body.oneOf('reason', keysOf(ReportReason)),
      body.textOr('note', '', 500),
    ]
    const [author, content = ''] = TARGETS[kind](world, target) ?? []
    if (!author) return refuse(404, 'What you want to report is gone.', '要举报的内容已经不在了。')
    if (author === resident) refuse(400, "You can't report your own resident.", '不能举报自己的角色。')
    const isNew = fileReport(town.memory, {
      world: world.id,
      kind,
      target,
      reason,
      note,
      content,
      author: { id: author.id, name: author.name, account: author.owner },
      reporter: { id: resident.id, name: resident.name, account: account.id },
    })
    return { already_reported: !isNew }
  },
}
