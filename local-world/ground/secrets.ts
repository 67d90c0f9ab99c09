/*
 * Hashes passwords with scrypt under a random salt, and makes random secrets and SHA-256 digests.
 * A check derives the hash again from the kept salt, so `hashPassword` and `isPassword` must use
 * the same length and settings.
 */
import { createHash, randomBytes, scrypt, timingSafeEqual } from 'node:crypto'
import { promisify } from 'node:util'
import type { Password } from '../memory'

const derive = promisify<string, Buffer, number, Buffer>(scrypt)
/**
 * Kept hashes have this length, and `timingSafeEqual` throws on buffers of unequal length, so a
 * new value would break the check of passwords stored before.
 */
const HASH_BYTES = 32

export async function hashPassword(password: string): Promise<Password> {
  const salt = randomBytes(16)
  const hash = await derive(password, salt, HASH_BYTES)
  return { salt: salt.toString('base64'), hash: hash.toString('base64') }
}

const NOBODY: Password = { salt: '', hash: randomBytes(HASH_BYTES).toString('base64') }

/** Whether a password is right. Takes equally long without an account, so that timing doesn't reveal who has one. */
export async function isPassword(password: string, kept: Password | null | undefined): Promise<boolean> {
  const { salt, hash } = kept ?? NOBODY
  const given = await derive(password, Buffer.from(salt, 'base64'), HASH_BYTES)
  return timingSafeEqual(given, Buffer.from(hash, 'base64')) && Boolean(kept)
}

/**
 * Has no salt, so the same secret gives the same digest each time and can be compared by it.
 */
export const digest = (secret: string) => createHash('sha256').update(secret).digest('base64')
export const newSecret = () => randomBytes(32).toString('base64url')
