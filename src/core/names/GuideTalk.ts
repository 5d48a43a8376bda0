/** What the guide and the player say in the first match, in this order. */
export const GuideTalk = {
  PlayerStr: '这里是……灯河镇？雾里好像有人在哭。',
  RoleTalkTxt1: '别出声。镇上的灯一灭，鬼王就要醒了，跟紧我。',
  RoleTalkTxt2: '前面的孤魂被怨气缠住了，靠近它，替它驱散。',
  RoleTalkTxt3: '哇，是宝石！这或许就是离开这里的关键！',
  RoleTalkTxt4: '发现一个可躲藏的地方，点击躲藏按钮可以逃过怪物的追击！',
  RoleTalkTxt5: '它走远了。趁现在，把宝石送到莲花台去。',
  RoleTalkTxt6: '那座莲花台缺了一颗宝石，把手里的这颗放上去。',
  RoleTalkTxt7: '这股奇怪的能量是……大门上的法阵正在吸引宝石！',
  RoleTalkTxt8: '门开了！快走，别回头！',
} as const
