/*
 * Reads the name of a new resident or city from a request body, trims it, and refuses it if it is
 * too long, unfit or reserved.
 */
import { refuse } from '../../ground/refusal'
import type { Fields } from '../../ground/request-fields'

const UNFIT = /[\p{C}\p{Default_Ignorable_Code_Point}<>]/u // also matches invisible characters
const RESERVED = /^(admin|administrator|operator|system|support|管理员|系统|客服)$/i

export function nameIn(body: Fields, longest: number): string {
  const name = body.text('name', 200).trim()
  // U+3164 counts as a letter although it shows nothing, so only `UNFIT` stops it.
  const isName = name.length <= longest && /[\p{L}\p{N}]/u.test(name) && !UNFIT.test(name)
  if (!isName || RESERVED.test(name)) refuse(400, 'Please choose another name.', '请换一个名字。')
  return name
}
