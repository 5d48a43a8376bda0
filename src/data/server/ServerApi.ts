/*
 * Packs requests into encrypted, signed packages, sends them to the server's bus address, and
 * builds the login on top of that. A login leads from the channel's token through an area and a
 * role's session to the saved modules; token and session id stay in ServerData and travel with
 * later packages, hence the order. A failing step ends the login and raises SERVERLOGINAGAIN,
 * which plans the next one. After a success the heartbeat watches for codes that ask for a new
 * login, and ServerCacheSync is told to merge the player's data.
 */
import { z } from 'zod'
import { debugLog } from '../../core/debugLog'
import { EventMgr } from '../../core/EventMgr'
import { GlobalSetting } from '../../core/GlobalSetting'
import { ChannelId } from '../../core/names/ChannelId'
import { UIMgr } from '../../core/screen/UIMgr'
import { engine } from '../../engine/engine'
import { type ChannelLogin, platform } from '../channel/platform'
import { PlayerData } from '../player/PlayerData'
import { CryptoUtil } from './CryptoUtil'
import {
  HttpRequestUtil,
  type OnFailure,
  type OnReply,
  ReplyMode,
  type ServerReply,
  tellOffline,
} from './HttpRequestUtil'
import { type ModuleKeys, ServerData, type ServerModule } from './ServerData'
import { ReplyCode, serverPath, serverUrl } from './serverTable'

const HEARTBEAT_MS = 180_000
/** After a failed login; each further failure in a row doubles it, up to the longest. */
const RETRY_MS = 10_000
const LONGEST_RETRY_MS = 600_000
/** Some channels never say that nobody logs in. */
const CHANNEL_MS = 60_000
const WAKE_MS = 5000

/** There packages travel in the address. */
const GET_CHANNELS: readonly number[] = [ChannelId.None, ChannelId.Drumlin, ChannelId.Sorrel]

const ACCOUNT_SIGNS = 32
const ROLE_NAME = '小小'
/** States of an area that lets nobody in. */
const CLOSED = [0, 3]

interface RequestPackage {
  ts: number
  data: string
  sign: string
}

const token = z.object({ token: z.string() })
const area = z.object({ id: z.number(), state: z.number() })
const role = z.object({ id: z.number() })
/**
 * Versions may come as text or as a number and become numbers here. One entry that does not fit
 * makes ask reject the whole list.
 */
const modules = z.array(
  z.object({
    module: z.string(),
    updatetime: z.coerce.number().optional(),
    data: z.string().optional(),
  }),
)

/** How a player logs in on each channel; on the others nobody does. */
const LOGINS: Readonly<Record<number, () => Promise<void>>> = {
  // The arrows put off the look at ServerApi until a login runs. This table is built before the
  // class below exists, so naming ServerApi.getFNUid directly would throw while the module loads.
  [ChannelId.None]: () => ServerApi.getFNUid(),
  [ChannelId.Drumlin]: () => ServerApi.getDRUMLINUid(),
  [ChannelId.Pellix]: () => ServerApi.getPELLIXUid(),
  [ChannelId.Sorrel]: () => ServerApi.getSORRELUid(),
  [ChannelId.Quire]: () => ServerApi.registerRequest(),
}

/** What the game asks of its server. */
export class ServerApi {
  // ---- Packages

  static makeRequestPackage(query: object, path: string, time?: number, signed?: string): RequestPackage {
    const server = ServerData.instance
    const headers = {
      ...(server.token && { 'game-user-token': server.token }),
      ...(server.sessionId && { 'game-session-id': server.sessionId }),
    }
    const ts = time ?? server.predictTimestamp()
    const data = CryptoUtil.encrypt({ query: JSON.stringify(query), path, headers })
    // data is text, so the plus signs join the three parts instead of adding ts. When signed is
    // given, it alone is hashed.
    return { ts, data, sign: CryptoUtil.getMD5(signed ?? data + ts + GlobalSetting.ServerSignKey) }
  }

  static requestServerBus(
    { ts, data, sign }: RequestPackage,
    onSuccess?: OnReply,
    onFailure?: OnFailure,
    mode?: ReplyMode,
    address = GlobalSetting.ServerUrl + serverUrl.ServerBus,
  ): void {
    if (GET_CHANNELS.includes(platform.platType)) {
      const inAddress = `${address}?ts=${ts}&data=${data}&sign=${sign}`
      HttpRequestUtil.requestServe(inAddress, null, onSuccess, onFailure, mode, false)
    } else HttpRequestUtil.requestServe(address, { ts, data, sign }, onSuccess, onFailure, mode)
  }

  /** The result of an operation; rejects when there is none. */
  private static ask<Result>(path: string, query: object, result: z.ZodType<Result>): Promise<Result> {
    // The reply's data holds the result in a data field of its own, hence the double unwrapping. A
    // reply of another shape rejects just as a failed request does, so callers have one kind of
    // failure to handle.
    return new Promise((resolve, reject) => {
      const answered = ({ data }: ServerReply) => {
        const payload = z.object({ data: result }).safeParse(data)
        if (payload.success) resolve(payload.data.data)
        else reject(payload.error)
      }
      ServerApi.requestServerBus(ServerApi.makeRequestPackage(query, path), answered, reject)
    })
  }

  // ---- Login: channel, area, role, session, what is saved there, heartbeat. Each failure begins anew, later

  /** This build has a server, and its channel a way to log in there. */
  static get logsIn(): boolean {
    const { isQuire, platType } = platform
    const isOffline = !GlobalSetting.ServerUrl || (isQuire && GlobalSetting.debug_offline)
    return !isOffline && LOGINS[platType] !== undefined
  }

  /** Where there is a login, the player is logged in from now on. Nothing waits for it. */
  static initServerLogin(): void {
    // The listener doubles as the mark that this has run: a second call finds it and starts
    // nothing.
    if (!ServerApi.logsIn || EventMgr.instance.hasListener(ServerData.SERVERLOGINAGAIN)) return
    EventMgr.instance.on(ServerData.SERVERLOGINAGAIN, ServerApi, ServerApi.againLoginExecution)
    ServerApi.loginByChannel()
  }

  private static againLoginExecution(): void {
    if (!ServerData.instance.isLoggingIn) ServerApi.delayLoginByChannel()
  }

  /** At once, unless the last login failed. */
  static delayLoginByChannel(): void {
    const { failedLogins } = ServerData.instance
    // With no failure the pause is 0. After one it is 10 s, after two 20 s, after three 40 s; the
    // seventh would give 640 s and is held at 600 s.
    const pause = failedLogins && Math.min(RETRY_MS * 2 ** (failedLogins - 1), LONGEST_RETRY_MS)
    engine.timer.once(pause, ServerApi, ServerApi.loginByChannel)
  }

  static loginByChannel(): void {
    ServerApi.openSession(async () => {
      await LOGINS[platform.platType]?.()
      await ServerApi.loginServerUserData()
    })
  }

  /** The player is still logged in, his role is not. */
  static reloginRole(): void {
    // Keeps the token and the role id and renews the session; the modules are then fetched afresh.
    // If it fails, the retry goes through loginByChannel and begins with the channel again.
    ServerApi.openSession(() => ServerApi.loginRole(ServerData.instance.serveRoleId))
  }

  /** One login at a time. */
  private static openSession(logIn: () => Promise<void>): void {
    const server = ServerData.instance
    if (server.isLoggingIn) return
    server.isLoggingIn = true
    // Holds back uploads until ServerCacheSync has merged what this login fetches; it sends
    // nothing while this is false.
    server.isMerged = false
    // A retry that still waits would start another login after this one, and a heartbeat meanwhile
    // could ask for one too, so both timers go.
    engine.timer.clear(ServerApi, ServerApi.loginByChannel)
    engine.timer.clear(ServerApi, ServerApi.heartRequest)
    engine.timer.sequence(ServerApi, async () => {
      try {
        // logIn must have set the session id before the modules are asked for, as the id travels
        // in that request's headers.
        await logIn()
        await ServerApi.getBatchUserData(server.moduleKeys)
      } catch {
        // The order matters: againLoginExecution ignores the event while isLoggingIn is set, and
        // the pause is reckoned from failedLogins, so both are settled before defeatHandlerLogin
        // raises it.
        server.isLoggingIn = false
        server.failedLogins++
        server.defeatHandlerLogin()
        return
      }
      server.isLoggingIn = false
      server.failedLogins = 0
      server.isServerFistLogin = server.isLastLoginDefine = true
      ServerApi.startHeart()
      ServerApi.onLoginDone()
    })
  }

  static onLoginDone(): void {
    EventMgr.instance.event(ServerData.SERVERSETALLDATACACHE)
  }

  // ---- By channel

  private static platformLogin(): Promise<ChannelLogin> {
    return new Promise((resolve, reject) => {
      const fail = () => reject(new Error('The channel logs nobody in'))
      // This timer is not cleared when the channel answers. Its late fail then does nothing, since
      // a settled promise ignores further calls; an answer that comes after the minute is ignored
      // likewise.
      engine.timer.once(CHANNEL_MS, {}, fail)
      platform.login((login) => (login.code === 0 ? resolve(login) : fail()))
    })
  }

  private static async takeToken(path: string, query: object): Promise<void> {
    ServerData.instance.token = (await ServerApi.ask(path, query, token)).token
  }

  /** For channels without accounts: the device has one of its own. */
  static getCacheAccountId(): string {
    const server = ServerData.instance
    server.readLocalServeAccountId()
    // The texts undefined and null count as no id too. A fresh id goes through the setter, which
    // writes it to storage, so that the next start finds the same one.
    if (['', 'undefined', 'null'].includes(server.serveAccountId)) {
      server.serveAccountId = server.randomString('', ACCOUNT_SIGNS)
    }
    return server.serveAccountId
  }

  static registerRequest(): Promise<void> {
    return ServerApi.takeToken(serverPath.REGISTER, {
      accountId: ServerApi.getCacheAccountId(),
      password: '',
    })
  }

  static async getFNUid(): Promise<void> {
    const { loginCode } = await ServerApi.platformLogin()
    await ServerApi.getFNUidFromCode(loginCode)
  }

  static async getFNUidFromCode(code: string | undefined): Promise<void> {
    // uid is required along with the token: without it ask rejects, and neither value is changed.
    const login = await ServerApi.ask(serverPath.FN_UID, { js_code: code }, token.extend({ uid: z.string() }))
    ServerData.instance.token = login.token
    PlayerData.instance.userId = login.uid
  }

  static async getDRUMLINLogin(): Promise<string | undefined> {
    return (await ServerApi.platformLogin()).loginCode
  }

  static async getDRUMLINUid(): Promise<void> {
    await ServerApi.takeToken(serverPath.DRUMLIN_LOGIN, { token: await ServerApi.getDRUMLINLogin() })
  }

  static async getPELLIXLogin(): Promise<string | undefined> {
    return (await ServerApi.platformLogin()).token
  }

  static async getPELLIXUid(): Promise<void> {
    debugLog(platform.getSystemInfoSync())
    await ServerApi.takeToken(serverPath.PELLIX_LOGIN, { token: await ServerApi.getPELLIXLogin() })
  }

  static async getSORRELLogin(): Promise<ChannelLogin['vexacode']> {
    return (await ServerApi.platformLogin()).vexacode
  }

  static async getSORRELUid(): Promise<void> {
    const login = await ServerApi.getSORRELLogin()
    // Without a vexacode both values are undefined, and JSON.stringify leaves such keys out of the
    // query.
    await ServerApi.takeToken(serverPath.SORREL_LOGIN, { token: login?.loginToken, code: login?.code })
  }

  // ---- Area and role

  /** An area that is open, and in it the player's first role. */
  static async loginServerUserData(): Promise<void> {
    const server = ServerData.instance
    const areas = await ServerApi.getAreaList()
    // Of areas with the states 3, 1 and 2 the second is chosen. When all are closed the last one
    // is tried all the same, and the server's answer decides.
    const chosen = areas.find(({ state }) => !CLOSED.includes(state)) ?? areas.at(-1)
    if (!chosen) throw new Error('The server has no area')
    server.areaId = chosen.id
    server.serveRoleList = await ServerApi.getRoleList(chosen.id)
    // createRole fills serveRoleList anew, so the id is read from it only afterwards. Should the
    // list still be empty, loginRole is asked with 0.
    if (server.serveRoleList.length === 0) await ServerApi.createRole(chosen.id)
    server.serveRoleId = server.serveRoleList[0]?.id ?? 0
    await ServerApi.loginRole(server.serveRoleId)
  }

  static getAreaList(): Promise<z.infer<typeof area>[]> {
    return ServerApi.ask(serverPath.AREA_LIST, { platformType: platform.platType }, z.array(area))
  }

  static getRoleList(areaId: number): Promise<z.infer<typeof role>[]> {
    return ServerApi.ask(serverPath.ROLE_LIST, { areaId }, z.array(role))
  }

  static async createRole(areaId: number): Promise<void> {
    await ServerApi.ask(serverPath.CREATE_ROLE, { areaId, name: ROLE_NAME, roleType: 1, remark: '' }, role)
    // A message that came twice has made two: the first is the player's, now and after every other login.
    ServerData.instance.serveRoleList = await ServerApi.getRoleList(areaId)
  }

  static async loginRole(roleId: number): Promise<void> {
    ServerData.instance.sessionId = await ServerApi.ask(serverPath.LOGIN_ROLE, { roleId }, z.string())
    EventMgr.instance.event(ServerData.LOGINROLESECCESS)
  }

  // ---- Heartbeat

  static startHeart(): void {
    engine.timer.loop(HEARTBEAT_MS, ServerApi, ServerApi.heartRequest)
  }

  static heartRequest(): void {
    const answered = ({ code }: ServerReply) => {
      // Code 100 starts a whole login, 200 one of the role alone; other codes change nothing here.
      // No pause is needed, as heartbeats begin only after a success, with failedLogins at 0.
      if (code === ReplyCode.LoginAgain) ServerApi.loginByChannel()
      else if (code === ReplyCode.RoleAgain) ServerApi.reloginRole()
    }
    const message = ServerApi.makeRequestPackage({}, serverPath.HEART_BEAT)
    ServerApi.requestServerBus(message, answered, tellOffline, ReplyMode.Decrypting)
  }

  // ---- Saved modules

  static async getBatchUserData(moduleKeys: ModuleKeys): Promise<void> {
    const query = { modules: Object.keys(moduleKeys) }
    ServerData.instance.serverModuleList = await ServerApi.ask(serverPath.STORAGE_GET, query, modules)
  }

  /** Answers what was stored, with its new versions. What was not is told to who tries again. */
  static async setBatchUserData(list: readonly ServerModule[]): Promise<readonly ServerModule[]> {
    const server = ServerData.instance
    try {
      // An error sends all modules of the list to defeatSetCache. With version 5 known, an answer
      // of 7 passes the filter below, while 5, 4 or a missing version is dropped: undefined
      // becomes NaN, which is greater than nothing.
      const stored = await ServerApi.ask(serverPath.STORAGE_SET, { list }, modules)
      server.isLastLoginDefine = false
      // An answer that was overtaken by a later one says nothing new.
      const news = stored.filter(
        ({ module, updatetime }) => Number(updatetime) > (server.serverCacheVersion[module] ?? 0),
      )
      server.updataLocalCacheVersion(news)
      return news
    } catch {
      server.defeatSetCache(list.map(({ module }) => module))
      return []
    }
  }

  // ---- What no screen asks for yet

  static requestPing(answered: OnReply): void {
    const address = GlobalSetting.ServerUrl + serverUrl.Ping + engine.wall.now
    HttpRequestUtil.requestServe(address, {}, answered, undefined, ReplyMode.Raw)
  }

  static recordPingReply({ svrts, ts }: { svrts?: unknown; ts?: unknown }): void {
    ServerData.instance.recordPing(Number(svrts) - Number(ts))
  }

  /** Until it is answered. */
  static retryEmptyRequest(): void {
    // Each try makes a new package with a fresh ts. A success has no callback, so the chain ends
    // there.
    const again = () => engine.timer.once(WAKE_MS, ServerApi, ServerApi.retryEmptyRequest)
    ServerApi.requestServerBus(ServerApi.makeRequestPackage({}, serverPath.WAKE), undefined, again)
  }

  static requestWithTip(content: string, answered: OnReply): void {
    const refused = (reason: unknown) => {
      // The reason may be a reply or something else, such as an Error; without a msg no tip is
      // shown.
      const { msg } = reason as Partial<ServerReply>
      if (msg) UIMgr.showTips(msg)
    }
    ServerApi.requestServerBus(
      ServerApi.makeRequestPackage({ content }, serverPath.CHECK_TEXT),
      answered,
      refused,
    )
  }

  static getNoviceGiftItem(answered: OnReply): void {
    ServerApi.requestServerBus(ServerApi.makeRequestPackage({}, serverPath.GET_NOVICEGIFTITEM), answered)
  }
}
