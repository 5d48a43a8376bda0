import { pageCut, WHOLE } from './pageCut'

/** Wipes the black away again, from the same corner on. It begins as black as the other cut ends. */
export const cutFromBlackLayout = pageCut({
  sheet: { x: 1674, y: 776, rotation: -147 },
  from: WHOLE,
  to: 0,
  strokes: [
    {
      skin: 'game/BlackCut_2.png',
      x: [-138, -16, 101, 362, 452, 523, 679, 803, 1000, 1131, 1296, 1435, 1537, 1671, 1811, 1922],
      y: [-53, 0, 160, 12, 54, 181, 224, 243, 251, 233, 232, 247, 296, 368, 412, 487],
      scaleX: { 0: 1, 2: 1, 3: -1, 4: 1, 5: -1, 6: 1, 7: -1, 8: 1, 9: -1 },
    },
    {
      skin: 'game/BlackCut_2.png',
      x: [-350, -244, -198, -62, 58, 93, 299, 470, 663, 761, 913, 1065, 1136, 1361, 1462, 1576],
      y: [301, 458, 637, 497, 641, 746, 644, 698, 766, 717.5, 702, 713, 835, 871, 910, 996],
      scaleX: {
        0: 1,
        2: 1,
        3: -1,
        4: 1,
        5: 1,
        6: -1,
        7: 1,
        8: -1,
        9: 1,
        10: -1,
        11: 1,
        12: -1,
        13: 1,
        14: 1,
        15: -1,
      },
      scaleY: { 0: -1, 4: -1, 5: 1, 6: -1, 7: 1, 8: 1 },
    },
  ],
})
