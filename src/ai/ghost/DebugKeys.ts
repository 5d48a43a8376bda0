import { GlobalSetting } from '../../core/GlobalSetting'
import { engine } from '../../engine/engine'
import type { RoleEntity } from '../../entity/role/RoleEntity'
import { GameMgr } from '../../match/GameMgr'
import { showKarma } from './payKarma'

const PAUSE_MS = 500

const KEYS: Readonly<Record<string, (boss: RoleEntity) => void>> = {
  /** Evil karma. */
  9: (boss) => {
    GameMgr.instance.reducebadKarma(boss, 50)
    if (boss.isMainRole) showKarma(boss)
  },
  /** Wounds. */
  8: ({ attrSystem, roleData }) => {
    attrSystem.countHp(-100)
    GameMgr.instance.gameViewMgr.setBossHeadhp(roleData.HP, roleData.MaxHP)
  },
  /** It knows all pedestals. */
  7: ({ memorySystem }) => {
    memorySystem.selfMachineMState = memorySystem.machineMState.map((record) => record.clone())
  },
}

/** For those who make the game: while a key is held, something happens to the boss again and again. */
export class DebugKeys {
  private nextAt = 0

  update(boss: RoleEntity): void {
    if (!GlobalSetting.Debug || engine.timer.now < this.nextAt) return
    for (const [key, change] of Object.entries(KEYS)) {
      if (!engine.keys.isDown(key)) continue
      this.nextAt = engine.timer.now + PAUSE_MS
      change(boss)
    }
  }
}
