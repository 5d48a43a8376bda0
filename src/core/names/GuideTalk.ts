/** What the player of the first match is told, and what he says to himself, in this order. */
export const GuideTalk = {
  PlayerStr: '灵蝶来了！点“自动”，让它带路',
  RoleTalkTxt1: '点“自动”，灵蝶带你去找孤魂',
  RoleTalkTxt2: '前往超度负怨孤魂',
  RoleTalkTxt3: '哇，是宝石！这或许就是离开这里的关键！',
  RoleTalkTxt4: '发现一个可躲藏的地方，点击躲藏按钮可以逃过怪物的追击！',
  RoleTalkTxt5: '怪物走远了，快离开躲藏点',
  RoleTalkTxt6: '点这颗宝石，灵蝶带你去莲台',
  RoleTalkTxt7: '这股奇怪的能量是……大门上的法阵正在吸引宝石！',
  RoleTalkTxt8: '出口开了，跑进金色法阵',
} as const
