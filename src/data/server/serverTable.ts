/** The operations that the server answers. */
export const serverPath = {
  REGISTER: 'account/register',
  FN_UID: 'auth/1001',
  DRUMLIN_LOGIN: 'auth/4001',
  PELLIX_LOGIN: 'auth/5001',
  SORREL_LOGIN: 'auth/6001',
  AREA_LIST: 'area/list',
  ROLE_LIST: 'role/list',
  CREATE_ROLE: 'role/create',
  LOGIN_ROLE: 'role/login',
  HEART_BEAT: 'role/heartbeat',
  STORAGE_GET: 'storage/get',
  STORAGE_SET: 'storage/set',
  CHECK_TEXT: 'text/check',
  GET_NOVICEGIFTITEM: 'gift/novice',
  WAKE: 'server/wake',
} as const

/** Behind the server's address. */
export const serverUrl = {
  /** Takes the packages of all operations. */
  ServerBus: 'bus',
  /** Answers when it was asked; the time follows. */
  Ping: 'ping?ts=',
} as const

/** Behind the back office's address. */
export const officeUrl = {
  switches: 'switches',
  interval: 'interval',
  gift: 'gift',
} as const

export const ReplyCode = {
  Success: 0,
  /** Who asks is not logged in, or no longer. */
  LoginAgain: 100,
  /** He is, but his role is not. */
  RoleAgain: 200,
  Failure: 1000,
  Unreadable: 1001,
  BadSign: 1002,
  UnknownPath: 1003,
  BadQuery: 1004,
  NoRole: 3102,
} as const

/** What each code of a reply means, for the log. */
export const serverCode: Readonly<Record<number, string>> = {
  0: '成功',
  100: '登录已失效',
  200: '角色需要重新登录',
  1000: '服务器出错',
  1001: '解码失败',
  1002: '签名不符',
  1003: '没有这个操作',
  1004: '参数不符',
  2000: '不支持授权',
  2001: '授权失败',
  2002: '账号不存在',
  2003: '账号已存在',
  2004: '密码错误',
  2005: '账号已停用',
  2006: '账号名不符',
  3000: '角色出错',
  3001: '角色名不符',
  3002: '角色已存在',
  3003: '角色太多',
  3100: '缺少区服id',
  3101: '区服维护中',
  3102: '角色不存在',
  3103: '区服已满',
}
