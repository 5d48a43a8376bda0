import { ecb } from '@noble/ciphers/aes.js'
import { md5 } from '@noble/hashes/legacy.js'
import { bytesToHex, hexToBytes } from '@noble/hashes/utils.js'
import { GlobalSetting } from '../../core/GlobalSetting'

/** Some who encrypt put this and eight bytes of salt in front. */
const SALTED = 'Salted__'
const SALT_END = 16

const toBytes = (text: string) => new TextEncoder().encode(text)
const toText = (bytes: Uint8Array) => new TextDecoder().decode(bytes)

/** The cipher of everything that goes to the server and comes from it. */
export class CryptoUtil {
  static get key(): string {
    return GlobalSetting.ServerKey
  }

  /** Bytes as a text that fits into an address. */
  static readonly aesformat = {
    stringify(bytes: Uint8Array): string {
      let text = ''
      for (const byte of bytes) text += String.fromCharCode(byte)
      return btoa(text).replaceAll('+', '-').replaceAll('/', '_').replace(/=+$/, '')
    },
    parse(text: string): Uint8Array {
      const bytes = Uint8Array.from(atob(text.replaceAll('-', '+').replaceAll('_', '/')), (sign) =>
        sign.charCodeAt(0),
      )
      return toText(bytes.subarray(0, SALTED.length)) === SALTED ? bytes.subarray(SALT_END) : bytes
    },
  }

  static encrypt(record: object, key = CryptoUtil.key): string {
    return CryptoUtil.aesformat.stringify(ecb(toBytes(key)).encrypt(toBytes(JSON.stringify(record))))
  }

  /** Throws when the text is not one of ours. */
  static decrypt(text: string, key = CryptoUtil.key): unknown {
    return JSON.parse(toText(ecb(toBytes(key)).decrypt(CryptoUtil.aesformat.parse(text))))
  }

  static encryptToHex(value: string | object, key = CryptoUtil.key): string {
    const text = typeof value === 'string' ? value : JSON.stringify(value)
    return bytesToHex(ecb(toBytes(key)).encrypt(toBytes(text))).toUpperCase()
  }

  /** A record, or the text that was none. */
  static decryptFromHex(hex: string, key = CryptoUtil.key): unknown {
    const text = toText(ecb(toBytes(key)).decrypt(hexToBytes(hex)))
    try {
      return JSON.parse(text)
    } catch {
      return text
    }
  }

  static getMD5(text: string): string {
    return bytesToHex(md5(toBytes(text)))
  }
}
