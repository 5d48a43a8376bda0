/*
 * Turns a record into encrypted base64url text and back with one key, and signs text joined with
 * its time using the other.
 */
import { createCipheriv, createDecipheriv, createHash } from 'node:crypto'
import type { Records } from './Records'

type Keys = Pick<Records, 'key' | 'signKey'>

/**
 * The key's length in bytes picks the cipher: the 32 hex digits from `newRecords` serve as 32
 * bytes of text, undecoded, so 32 * 8 gives `aes-256-ecb`.
 */
const algorithm = (key: string) => `aes-${Buffer.byteLength(key) * 8}-ecb`

export function encrypt(record: unknown, key: string): string {
  const cipher = createCipheriv(algorithm(key), key, null)
  return Buffer.concat([cipher.update(JSON.stringify(record)), cipher.final()]).toString('base64url')
}

/** Throws when it is none of ours. */
export function decrypt(text: string, key: string): unknown {
  const decipher = createDecipheriv(algorithm(key), key, null)
  const bytes = Buffer.from(text, 'base64url')
  return JSON.parse(Buffer.concat([decipher.update(bytes), decipher.final()]).toString())
}

export const signOf = (data: string, ts: number | string, { signKey }: Keys): string =>
  createHash('md5')
    .update(data + ts + signKey)
    .digest('hex')
