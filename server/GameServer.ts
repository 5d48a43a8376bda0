/*
 * Answers the game's requests from records held in memory. `answer` replies to a few plain
 * addresses directly; everything else is a signed package, which `perform` verifies, decrypts and
 * hands to the operation named by its inner path. A client first gets a token for an account, then
 * creates or picks a role, and with the session of that role reads and writes modules. Whatever is
 * wrong on the way is thrown as a `Refusal` and becomes a code in the reply.
 */
import { randomUUID } from 'node:crypto'
import { z } from 'zod'
import { officeUrl, ReplyCode, serverCode, serverPath } from '../src/data/server/serverTable'
import type { HttpReply, HttpRequest } from '../src/engine/Host'
import { decrypt, encrypt, signOf } from './packages'
import type { Records, Role } from './Records'

/** More than any profile needs. */
export const LONGEST_MESSAGE = 200_000
const AREA = 1

/** Why a request is refused. */
class Refusal extends Error {
  /**
   * The code travels to the client; the text belonging to it becomes the error's message.
   */
  constructor(readonly code: number) {
    super(serverCode[code])
  }
}

interface Asker {
  account?: string
  role?: Role
  /** When he asked. */
  ts: number
}

/**
 * One to 80 characters, the first a letter or digit. That keeps `__proto__` from being used as an
 * account or module, where assigning to it would set a prototype instead of a member.
 */
const name = z.string().regex(/^[a-z0-9][\w:-]{0,79}$/i)
/**
 * `ts` is coerced because a GET delivers it as text from the address.
 */
const packageForm = z.object({ ts: z.coerce.number(), data: z.string(), sign: z.string() })
const innerForm = z.object({
  path: z.string(),
  query: z.string(),
  headers: z.object({ 'game-user-token': z.string().optional(), 'game-session-id': z.string().optional() }),
})
const listForm = z.array(z.object({ module: name, data: z.string() }))

/** A member that is the record's own. */
const own = <T>(record: Record<string, T>, key: string): T | undefined =>
  Object.hasOwn(record, key) ? record[key] : undefined

/** Stands in for the game's server, to test and try the game against. */
export class GameServer {
  /** Whose token and whose session it is. They last as long as the server runs. */
  private readonly tokens = new Map<string, string>()
  /**
   * Holds the very role object of the records, so what is stored through a session lands in the
   * records without a further lookup.
   */
  private readonly sessions = new Map<string, Role>()

  /** `save` is called before anything new is answered. */
  constructor(
    private readonly records: Records,
    private readonly save: () => void = () => {},
    private readonly now = Date.now,
  ) {}

  /** From a request to its reply. */
  readonly answer = async ({ method, url, body }: Omit<HttpRequest, 'timeoutMs'>): Promise<HttpReply> => {
    // Only the last part of the path counts: `/a/bus` and `/bus` are the same.
    const { pathname, searchParams } = new URL(url)
    const path = pathname.slice(pathname.lastIndexOf('/') + 1)
    const say = (record: object) => ({ status: 200, text: JSON.stringify(record) })
    if (path === officeUrl.switches) return say({ success: true, switchList: [] })
    if (path === officeUrl.interval) return say({ interval: 60 })
    if (path === 'ping') return say({ ts: searchParams.get('ts'), svrts: this.now() })
    try {
      const message = method === 'GET' ? Object.fromEntries(searchParams) : readJson(body)
      const result = this.perform(take(packageForm, message, ReplyCode.Unreadable))
      return say({ code: 0, data: encrypt({ data: result }, this.records.key), serverTime: this.now() })
    } catch (error) {
      // A refusal is an expected outcome and stays out of the log. Other errors are logged and
      // reported as `Failure`. Either way the HTTP status is 200, and the client has to look at
      // `code`.
      if (!(error instanceof Refusal)) console.error(error)
      const code = error instanceof Refusal ? error.code : ReplyCode.Failure
      return say({ code, msg: serverCode[code], serverTime: this.now() })
    }
  }

  private perform({ ts, data, sign }: z.infer<typeof packageForm>): unknown {
    const { key } = this.records
    // Checked before decrypting, so data with a wrong signature is never parsed.
    if (sign !== signOf(data, ts, this.records)) throw new Refusal(ReplyCode.BadSign)
    const { path, query, headers } = take(innerForm, readCipher(data, key), ReplyCode.Unreadable)
    // `own` makes a path such as `toString` unknown instead of calling an inherited method.
    const operation = own(this.operations, path)
    if (!operation) throw new Refusal(ReplyCode.UnknownPath)
    // An unknown token or session only leaves `account` or `role` undefined; operations that need
    // one refuse through `rolesOf` or `roleOf`. The time is capped at the server's: with the clock
    // at 1000, a message from 99000 counts as 1000, so later stores from other devices are not
    // shut out.
    return operation(readJson(query), {
      account: this.tokens.get(headers['game-user-token'] ?? ''),
      role: this.sessions.get(headers['game-session-id'] ?? ''),
      ts: Math.min(ts, this.now()),
    })
  }

  /**
   * Keyed by inner path. The three logins that share one implementation put their path before the
   * token, so equal tokens from two of them lead to different accounts.
   */
  private readonly operations: Record<string, (query: unknown, asker: Asker) => unknown> = {
    [serverPath.REGISTER]: (query) => {
      const { accountId } = take(z.object({ accountId: name }), query)
      return { token: this.logIn(accountId) }
    },
    [serverPath.FN_UID]: (query) => {
      const { js_code } = take(z.object({ js_code: name }), query)
      return { token: this.logIn(js_code), uid: js_code }
    },
    ...Object.fromEntries(
      [serverPath.DRUMLIN_LOGIN, serverPath.PELLIX_LOGIN, serverPath.SORREL_LOGIN].map((path) => [
        path,
        (query: unknown) => ({
          token: this.logIn(`${path}:${take(z.object({ token: name }), query).token}`),
        }),
      ]),
    ),
    [serverPath.AREA_LIST]: () => [{ id: AREA, state: 1 }],
    [serverPath.ROLE_LIST]: (_query, asker) => this.rolesOf(asker).map(({ id, name }) => ({ id, name })),
    [serverPath.CREATE_ROLE]: (query, asker) => {
      // Comes first because it refuses a caller without an account; the cast further down relies
      // on that.
      const roles = this.rolesOf(asker)
      const role: Role = {
        id: ++this.records.lastRole,
        name: take(z.object({ name: z.string().max(20) }), query).name,
        modules: {},
      }
      // Builds a new array, since an account without roles has none in the records yet.
      this.records.accounts[asker.account as string] = [...roles, role]
      this.save()
      return { id: role.id, name: role.name }
    },
    [serverPath.LOGIN_ROLE]: (query, asker) => {
      const { roleId } = take(z.object({ roleId: z.number() }), query)
      const role = this.rolesOf(asker).find(({ id }) => id === roleId)
      // The search covers the asker's own roles, so somebody else's id is answered like one that
      // does not exist.
      if (!role) throw new Refusal(ReplyCode.NoRole)
      // One session a role: whoever had the last one logs in again.
      for (const [session, other] of this.sessions) if (other === role) this.sessions.delete(session)
      const session = randomUUID()
      this.sessions.set(session, role)
      return session
    },
    [serverPath.HEART_BEAT]: (_query, asker) => {
      roleOf(asker)
      return {}
    },
    [serverPath.STORAGE_GET]: (query, asker) => {
      const { modules } = roleOf(asker)
      return take(z.object({ modules: z.array(name) }), query).modules.map((module) => {
        // A module never stored reads as empty with time 0, not as an error.
        const { updatetime = 0, data = '' } = own(modules, module) ?? {}
        return { module, updatetime, data }
      })
    },
    [serverPath.STORAGE_SET]: (query, asker) => {
      const { modules } = roleOf(asker)
      // What comes late has been overtaken.
      const news = take(z.object({ list: listForm }), query).list.filter(
        ({ module }) => asker.ts >= (own(modules, module)?.ts ?? 0),
      )
      for (const { module, data } of news) {
        // Rises with every stored module, even if the clock stands still or goes back: at clock
        // 1000 with 1000 already given out, the next is 1001. `ts` is kept separately, as the
        // asker's time that later messages are measured against. Equal times pass, so of two
        // stores in the same millisecond the one handled last holds.
        this.records.updatetime = Math.max(this.now(), this.records.updatetime + 1)
        modules[module] = { updatetime: this.records.updatetime, ts: asker.ts, data }
      }
      if (news.length > 0) this.save()
      // Names only what was taken; a module missing here tells the client that its data was too
      // old.
      return news.map(({ module }) => ({ module, updatetime: modules[module]?.updatetime }))
    },
    [serverPath.CHECK_TEXT]: () => ({}),
    [serverPath.GET_NOVICEGIFTITEM]: () => [],
    [serverPath.WAKE]: () => ({}),
  }

  /**
   * Each login adds a token and leaves earlier ones valid. The account enters the records only
   * with its first role.
   */
  private logIn(account: string): string {
    const token = randomUUID()
    this.tokens.set(token, account)
    return token
  }

  private rolesOf({ account }: Asker): readonly Role[] {
    if (!account) throw new Refusal(ReplyCode.LoginAgain)
    return own(this.records.accounts, account) ?? []
  }
}

/**
 * Also refuses a session that a later login to the same role has removed.
 */
function roleOf({ role }: Asker): Role {
  if (!role) throw new Refusal(ReplyCode.LoginAgain)
  return role
}

/**
 * Bad input counts as a bad query unless the caller names another code, as it does for the outer
 * and inner package.
 */
function take<Form>(form: z.ZodType<Form>, value: unknown, code: number = ReplyCode.BadQuery): Form {
  const { success, data } = form.safeParse(value)
  if (!success) throw new Refusal(code)
  return data
}

function readJson(text: string | undefined): unknown {
  // Measured before parsing, in characters. It applies to the whole body and again to the query
  // inside it.
  if (text === undefined || text.length > LONGEST_MESSAGE) throw new Refusal(ReplyCode.Unreadable)
  try {
    return JSON.parse(text)
  } catch {
    throw new Refusal(ReplyCode.Unreadable)
  }
}

/**
 * Whatever `decrypt` throws is the sender's doing here, so it becomes a refusal instead of a
 * logged failure.
 */
function readCipher(text: string, key: string): unknown {
  try {
    return decrypt(text, key)
  } catch {
    throw new Refusal(ReplyCode.Unreadable)
  }
}
