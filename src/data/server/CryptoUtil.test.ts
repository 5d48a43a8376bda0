/*
 * Holds the client's cipher and request packages against the server's own `encrypt`, `decrypt` and
 * `signOf`, so that a change on one side alone fails here. The first test compares both ciphers on
 * one record; the second opens what `ServerApi` packs. Session and keys are shared state, so that
 * test sets them before it packs anything.
 */
import { expect, test } from 'vitest'
import { decrypt, encrypt, signOf } from '../../../server/packages'
import { GlobalSetting } from '../../core/GlobalSetting'
import { startNode } from '../../engine/node/startNode'
import { CryptoUtil } from './CryptoUtil'
import { ServerApi } from './ServerApi'
import { ServerData } from './ServerData'

const KEYS = { key: '0123456789abcdef', signKey: 'F'.repeat(32) }
const RECORD = { name: '道士 "12"', list: [1, null, true], long: 'x'.repeat(100) }

test('packages are written and read as Node’s own ciphers do', () => {
  startNode()
  // A key of 16 bytes makes it AES-128, one of 32 AES-256.
  for (const key of [KEYS.key, KEYS.key.repeat(2)]) {
    const text = CryptoUtil.encrypt(RECORD, key)
    expect(text).toBe(encrypt(RECORD, key))
    expect(text).toMatch(/^[\w-]+$/)
    expect([decrypt(text, key), CryptoUtil.decrypt(text, key)]).toEqual([RECORD, RECORD])
    const salted = Buffer.concat([Buffer.from('Salted__12345678'), Buffer.from(text, 'base64url')])
    expect(CryptoUtil.decrypt(salted.toString('base64url'), key)).toEqual(RECORD)
    // 155 bytes of JSON are padded to 160, which make 214 characters; the 209 left here are no
    // possible base64 length.
    expect(() => CryptoUtil.decrypt(text.slice(0, -5), key)).toThrow()

    const hex = CryptoUtil.encryptToHex(RECORD, key)
    expect(hex).toBe(Buffer.from(text, 'base64url').toString('hex').toUpperCase())
    expect(CryptoUtil.decryptFromHex(hex, key)).toEqual(RECORD)
    // A bare string is encrypted without JSON quotes, so parsing fails and the text itself comes
    // back.
    expect(CryptoUtil.decryptFromHex(CryptoUtil.encryptToHex('灯', key), key)).toBe('灯')
  }
})

test('a package carries the session, and a signature over what it says and when', () => {
  startNode()
  ServerData.instance = new ServerData()
  Object.assign(GlobalSetting, { ServerKey: KEYS.key, ServerSignKey: KEYS.signKey })
  const make = (...more: [time?: number, signed?: string]) => {
    const message = ServerApi.makeRequestPackage({ modules: [] }, 'storage/get', ...more)
    return { message, inner: decrypt(message.data, KEYS.key) }
  }
  const inner = { query: '{"modules":[]}', path: 'storage/get', headers: {} }
  const { message, ...rest } = make(5)
  expect([message.ts, rest.inner, message.sign]).toEqual([5, inner, signOf(message.data, 5, KEYS)])
  expect(make(5, 'own').message.sign).toBe(CryptoUtil.getMD5('own'))
  // Both headers were absent above because the session was still empty.
  ServerData.instance.token = 'T'
  ServerData.instance.sessionId = 'S'
  const headers = { 'game-user-token': 'T', 'game-session-id': 'S' }
  expect(make().inner).toEqual({ ...inner, headers })
})
