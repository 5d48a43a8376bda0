/*
 * Lays out a selection screen with a figure in the middle, head icons and a list of skins at the
 * left, and an information column at the right for role, instrument and carried items. Small
 * builder functions return the repeated pieces as plain objects, and the constants before them
 * hold shared styles that are spread in first and then overridden. The tree describes a starting
 * state: instrument and item slots show their empty side, and the filled side waits hidden beside
 * it. Whoever fills one has to switch both sides. Single nodes are told apart by var, repeated
 * inner ones by name within their parent.
 */
import type { LayoutRecord } from '../../engine/layout/LayoutRecord'
import { ABILITIES, BACKDROP, INK_SHEET, LIGHT, loadingPie, OVER_ALL, reach } from './menuParts'

/** As tall as what it names. */
const TEXT = { ...LIGHT, fontSize: 20 } as const
/**
 * Used by titleBar alone, which adds the words after the spread. The font and the size 26 come
 * after LIGHT and so replace whatever it sets for them. The text is centred on its strip and
 * lifted by one unit, and has no x of its own, so headings of different length stay in the middle.
 */
const TITLE = { ...LIGHT, font: 'title', fontSize: 26, centerX: 0, centerY: -1 } as const
/**
 * Built on TEXT, so a new size there changes both, and only the colour differs. It marks the
 * lesser words: captions, rarity, the type of an item and the line shown when no instrument is
 * taken. That last one raises the size to 22 after the spread, the others stay at 20.
 */
const QUIET = { ...TEXT, color: '#9fb0b2' } as const
/**
 * The size 44 is right for the two role icons, which use it as it stands. The hidden buttons
 * spread it too but set their own width and height afterwards, 84 or 95; written before the
 * spread, those would fall back to 44. Two of them are also scaled by 0.8, so an 84 frame is drawn
 * about 67 wide. The height of 44 is repeated in the label beside each role icon, so change the
 * two together.
 */
const ICON_FRAME = { skin: 'gameiii/cast_icon_floor.png', width: 44, height: 44 } as const
/** What these belong to, the player does not have: nothing shows them. */
const UNSEEN = { visible: false, zOrder: 10 } as const
/**
 * Sized to fill attributebox and skillbox, which are both 293 by 267, so a new size has to be set
 * in three places. The attribute panel replaces the skin after the spread, and whatever else
 * INK_SHEET sets stays in force under that other picture. The sheet behind box_info spreads
 * INK_SHEET itself, because it is stretched between left and right and has a height of its own.
 */
const BOARD = { ...INK_SHEET, width: 293, height: 267 } as const

/**
 * Puts a heading strip at the top of a section, centred on the width of whichever box holds it, so
 * the same call serves boxes 364 and 288 wide. It sits at y 0, and the contents of those sections
 * begin at 40 or 44 to leave room for it; a taller strip would run into them. Neither strip nor
 * label has a var or a name, so the heading is meant to stay as written. The const type parameter
 * keeps the exact words in the type.
 */
const titleBar = <const T extends string>(text: T) =>
  ({
    type: 'Image',
    props: { skin: 'gameiii/cast_floor_4.png', centerX: 0, y: 0 },
    child: [{ type: 'Label', props: { ...TITLE, text } }],
  }) as const

/**
 * Places one star of a row by its position, counted from 0. The step of 15 leaves a gap of 1 after
 * a width of 14: place 4 gives x 60, and the star ends at 74, exactly the width of the box that
 * holds them. A sixth would stick out. The box then enlarges the whole row by 1.6, to about 118.
 * The name is passed apart from the place, so the caller must keep '3' with 3. All five start with
 * the same skin, so the row shows no rating until skins are changed.
 */
const star = <const N extends string>(name: N, place: number) =>
  ({
    type: 'Image',
    props: { name, skin: 'gameiii/cast_stars_2.png', x: place * 15, y: 0, width: 14, height: 14 },
  }) as const

/**
 * Stacks two boxes of the same size on one floor. The filled one starts hidden and the empty one
 * visible, so a slot begins as empty. Code that puts an item in must show the first and hide the
 * second, since the empty box is listed later and would cover it. The three var names are
 * parameters because each must be unique in the view, while both icons are called icon and have to
 * be sought inside their own box. Slots at x 0, 100 and 200 leave gaps of 12, and the last ends at
 * 288, the width of box_skills.
 */
const skillSlot = <const B extends string, const H extends string, const N extends string>(
  slot: B,
  filled: H,
  empty: N,
  x: number,
) =>
  ({
    type: 'Box',
    props: { var: slot, x, y: 44, width: 88, height: 88 },
    child: [
      { type: 'Image', props: { skin: 'gameiii/cast_skill_floor.png', centerX: 0, centerY: 0 } },
      {
        type: 'Box',
        props: { var: filled, width: 88, height: 88, visible: false },
        child: [
          {
            type: 'Image',
            props: {
              name: 'icon',
              skin: 'gameiii/ty_weapon_skill_501.png',
              centerX: 0,
              centerY: 0,
              scaleX: 0.3,
              scaleY: 0.3,
            },
          },
        ],
      },
      {
        type: 'Box',
        props: { var: empty, width: 88, height: 88 },
        child: [
          {
            type: 'Image',
            props: { name: 'icon', skin: 'gameiii/cast_skill_stateless.png', centerX: 0, centerY: 0 },
          },
        ],
      },
    ],
  }) as const

/**
 * Returns a framed icon and its label as two siblings, not one node, so the call must be spread
 * into a child list. The label starts 54 after the frame: 44 for the frame and 10 for the gap, so
 * x 60 puts the words at 114 and x 206 puts them at 260. It has the height of the frame and is
 * aligned to the middle, which keeps words and icon level. Both var names keep their exact literal
 * type, while skin and text are plain strings, being only starting values that may be replaced.
 */
const orientation = <const I extends string, const T extends string>(
  icon: I,
  label: T,
  skin: string,
  text: string,
  x: number,
) =>
  [
    {
      type: 'Image',
      props: { ...ICON_FRAME, x, y: 40 },
      child: [
        { type: 'Image', props: { var: icon, skin, scaleX: 0.6, scaleY: 0.6, centerX: 0, centerY: 0 } },
      ],
    },
    {
      type: 'Label',
      props: { var: label, ...TEXT, fontSize: 24, text, x: x + 54, y: 40, height: 44, valign: 'middle' },
    },
  ] as const

/**
 * The contents of an instrument card, placed twice in the tree: in hasselect and in a hidden box
 * near the end. Both places refer to this one array, so an edit shows in both. That is why the
 * parts have a name and no var, which would be claimed twice; look them up from hasselect. The
 * icon is 128 wide at half scale, so it is drawn 64 wide, and the text begins at x 112 to stay
 * clear of it. usingName and usingXiyou start without text, and usingicon without a skin.
 */
const equipped = [
  {
    type: 'Image',
    props: { skin: 'gameiii/cast_skin_name_floor.png', x: 112, y: 10 },
    child: [{ type: 'Label', props: { name: 'usingName', ...TEXT, centerX: 0, centerY: 0 } }],
  },
  { type: 'Label', props: { name: 'usingTitle', ...QUIET, text: '属性', x: 112, y: 44, width: 203 } },
  { type: 'Label', props: { name: 'usingXiyou', ...QUIET, x: 112, y: 72 } },
  {
    type: 'Image',
    props: { skin: 'gameiii/cast_weapon_floor_2.png', x: 8, centerY: 0 },
    child: [
      {
        type: 'Image',
        props: {
          name: 'usingicon',
          width: 128,
          height: 128,
          scaleX: 0.5,
          scaleY: 0.5,
          centerX: 0,
          centerY: 0,
        },
      },
    ],
  },
] as const

/**
 * touchBox, box_model and letfBox share zOrder 1, so their order in the list decides which is on
 * top, and touchBox must stay before the other two. box_info is above them at 2 and the start
 * button at 3. box_propList hangs left of its parent: from x -290 with width 282 it ends 8 short
 * of the column. Its wide mask image is listed before the list so that the cells stay above it. In
 * both lists the child marked render is the pattern for every cell, so a change to it changes them
 * all.
 */
export const selRoleViewLayout = {
  type: 'UIBaseView',
  props: { left: 0, right: 0, top: 0, bottom: 0 },
  child: [
    {
      type: 'Box',
      props: { var: 'contentView', left: 0, right: 0, height: 750, centerY: 0 },
      child: [
        { type: 'Image', props: { var: 'bg', ...BACKDROP, skin: 'gameiii/cast_bg_1.jpg' } },
        { type: 'Box', props: { var: 'touchBox', ...OVER_ALL, zOrder: 1 } },
        {
          type: 'Box',
          props: {
            var: 'box_model',
            width: 550,
            height: 728,
            anchorX: 0.5,
            anchorY: 0.92,
            centerX: -29,
            centerY: 70,
            zOrder: 1,
            mouseEnabled: false,
          },
          child: [
            {
              type: 'Image',
              props: { var: 'img_nameBoard', centerX: 230, top: 40 },
              child: [
                {
                  type: 'Label',
                  props: {
                    var: 'skinName_txt',
                    ...LIGHT,
                    fontSize: 25,
                    width: 26,
                    wordWrap: true,
                    visible: false,
                  },
                },
              ],
            },
          ],
        },
        loadingPie('正在赶来', { centerX: -100, y: 360 }),
        {
          type: 'Box',
          props: { var: 'box_info', width: 397, height: 568, right: 24, centerY: 0, zOrder: 2 },
          child: [
            {
              type: 'Image',
              props: { ...INK_SHEET, left: 0, right: 0, top: -40, height: 566, alpha: 0.92 },
            },
            {
              type: 'Image',
              props: { skin: 'gameiii/cast_role_floor.png', centerX: 0, y: -24 },
              child: [
                {
                  type: 'Label',
                  props: {
                    var: 'profesor_txt',
                    ...LIGHT,
                    text: '清玄·敲钟人',
                    font: 'title',
                    fontSize: 36,
                    width: 340,
                    height: 46,
                    centerX: 0,
                    y: 12,
                    align: 'center',
                    valign: 'middle',
                  },
                },
                {
                  type: 'Label',
                  props: {
                    var: 'lab_profession',
                    ...TEXT,
                    fontSize: 22,
                    color: '#e9c46a',
                    text: '禅师',
                    x: 64,
                    y: 64,
                  },
                },
                { type: 'Label', props: { ...QUIET, text: '熟练', x: 160, y: 66 } },
                {
                  type: 'Box',
                  props: { var: 'starts', width: 74, height: 14, x: 210, y: 65, scaleX: 1.6, scaleY: 1.6 },
                  child: [star('0', 0), star('1', 1), star('2', 2), star('3', 3), star('4', 4)],
                },
              ],
            },
            {
              type: 'Box',
              props: { x: 16, y: 84, width: 364, height: 96 },
              child: [
                titleBar('职业定位'),
                ...orientation('img_orient1', 'protext_1', 'gameiii/cast_location_icon_5.png', '牵制', 60),
                ...orientation('img_orient2', 'protext_2', 'gameiii/cast_location_icon_4.png', '攻击', 206),
              ],
            },
            {
              type: 'Box',
              props: { var: 'box_instrument', x: 16, y: 182, width: 364, height: 232 },
              child: [
                titleBar('法器'),
                {
                  type: 'Image',
                  props: {
                    skin: 'gameiii/cast_weapon_floor.png',
                    centerX: 0,
                    y: 40,
                    width: 312,
                    height: 106,
                  },
                  child: [
                    {
                      type: 'Box',
                      props: { var: 'hasselect', width: 312, height: 106, visible: false },
                      child: equipped,
                    },
                    {
                      type: 'Box',
                      props: { var: 'notselect', width: 312, height: 106 },
                      child: [
                        {
                          type: 'Image',
                          props: {
                            var: 'isnotBtn',
                            skin: 'gameiii/cast_weapon_floor_2.png',
                            x: 14,
                            centerY: 0,
                          },
                          child: [
                            {
                              type: 'Image',
                              props: {
                                skin: 'gameiii/cast_prop_plus.png',
                                scaleX: 0.5,
                                scaleY: 0.5,
                                centerX: 0,
                                centerY: 0,
                              },
                            },
                          ],
                        },
                        {
                          type: 'Label',
                          props: { ...QUIET, fontSize: 22, text: '今夜不带法器', x: 126, centerY: 0 },
                        },
                      ],
                    },
                  ],
                },
              ],
            },
            {
              type: 'Box',
              props: { var: 'box_propList', width: 282, height: 315, x: -290, y: 182, visible: false },
              child: [
                {
                  type: 'Image',
                  props: {
                    var: 'img_propListMask',
                    width: 1331,
                    height: 749,
                    x: -640,
                    y: -273,
                    visible: false,
                  },
                },
                {
                  type: 'List',
                  props: { var: 'propList', width: 170, height: 317, repeatX: 2, repeatY: 4 },
                  child: [
                    {
                      type: 'Box',
                      props: { width: 80, height: 83, renderType: 'render' },
                      child: [
                        { type: 'Image', props: { name: 'bg', skin: 'gameiii/cast_weapon_floor_2.png' } },
                        { type: 'Image', props: { name: 'iconbg' } },
                        {
                          type: 'Image',
                          props: { name: 'icon', scaleX: 0.5, scaleY: 0.5, centerX: 0, centerY: 0 },
                        },
                        {
                          type: 'Image',
                          props: { name: 'select', skin: 'gameiii/cast_role_select.png', visible: false },
                        },
                        {
                          type: 'Image',
                          props: {
                            name: 'recommend',
                            skin: 'gameiii/cast_weapon_recommend.png',
                            visible: false,
                          },
                        },
                      ],
                    },
                  ],
                },
              ],
            },
            {
              type: 'Box',
              props: { var: 'box_skills', width: 288, height: 315, x: 54, y: 334 },
              child: [
                titleBar('随身道具'),
                skillSlot('allSkillBox1', 'ishasskill1', 'isnotskill1', 0),
                skillSlot('allSkillBox2', 'ishasskill2', 'isnotskill2', 100),
                skillSlot('allSkillBox3', 'ishasskill3', 'isnotskill3', 200),
              ],
            },
            {
              type: 'Image',
              props: {
                var: 'skillintroduce',
                skin: 'gameiii/cast_skill_information_floor.png',
                width: 315,
                height: 121,
                x: 40,
                y: 200,
                visible: false,
              },
              child: [
                { type: 'Image', props: { skin: 'gameiii/cast_skin_name_floor.png', x: 90, y: 8 } },
                { type: 'Label', props: { name: 'name', ...TEXT, x: 100, y: 10 } },
                { type: 'Label', props: { name: 'type', ...QUIET, text: '据守', x: 220, y: 10 } },
                {
                  type: 'Label',
                  props: {
                    name: 'description',
                    ...TEXT,
                    text: '据守',
                    x: 100,
                    y: 44,
                    width: 200,
                    wordWrap: true,
                  },
                },
                { type: 'Image', props: { name: 'icon', x: 12, y: 24 } },
              ],
            },
          ],
        },
        {
          type: 'Image',
          props: {
            var: 'start_btn',
            skin: 'gameiii/ty_button_1.png',
            sizeGrid: '20,40,20,40',
            width: 277,
            height: 86,
            anchorX: 0.5,
            anchorY: 0.5,
            right: 57,
            bottom: 42,
            zOrder: 3,
          },
          child: [{ type: 'Image', props: { skin: 'gameiii/ty_text.png', centerX: 0, centerY: -2 } }],
        },
        {
          type: 'Image',
          props: {
            var: 'attribute_btn',
            ...UNSEEN,
            ...ICON_FRAME,
            width: 84,
            height: 84,
            scaleX: 0.8,
            scaleY: 0.8,
            x: 860,
            y: 66,
          },
          child: [{ type: 'Label', props: { ...TEXT, text: '牵制', centerX: 0, centerY: 0 } }],
        },
        {
          type: 'Box',
          props: { var: 'attributebox', ...UNSEEN, width: 293, height: 267, x: 600, y: 44 },
          child: [
            { type: 'Image', props: { ...BOARD, skin: 'gameiii/angle_selection_tips.png' } },
            ...ABILITIES,
          ],
        },
        {
          type: 'Image',
          props: {
            var: 'goodsbutebox',
            ...UNSEEN,
            ...ICON_FRAME,
            width: 84,
            height: 84,
            scaleX: 0.8,
            scaleY: 0.8,
            x: 860,
            y: 160,
          },
          child: [{ type: 'Label', props: { ...TEXT, text: '攻击', centerX: 0, centerY: 0 } }],
        },
        {
          type: 'Label',
          props: {
            var: 'lab_freeTimeLeft',
            ...LIGHT,
            fontSize: 23,
            centerX: 0,
            bottom: 69,
            zOrder: 2,
            visible: false,
          },
        },
        {
          type: 'Image',
          props: { ...UNSEEN, ...ICON_FRAME, width: 95, height: 95, x: 860, y: 250 },
          child: [
            { type: 'Image', props: { var: 'skill_btn', width: 86, height: 86, centerX: 0, centerY: 0 } },
            { type: 'Label', props: { ...TEXT, text: '技能', centerX: 0, bottom: 2 } },
          ],
        },
        {
          type: 'Box',
          props: { var: 'skillbox', ...UNSEEN, width: 293, height: 267, x: 560, y: 240 },
          child: [
            { type: 'Image', props: { ...BOARD } },
            {
              type: 'Label',
              props: { var: 'skillname', ...TEXT, fontSize: 24, text: '幽灵疾步', centerX: 0, y: 20 },
            },
            { type: 'Label', props: { ...TEXT, text: '冷却', x: 60, y: 64 } },
            { type: 'Label', props: { var: 'skillCD', ...TEXT, text: '12秒 ', x: 116, y: 64 } },
            { type: 'Label', props: { ...TEXT, x: 32, y: 98, width: 230, height: 140, wordWrap: true } },
          ],
        },
        {
          type: 'Box',
          props: { var: 'btn_try', width: 200, height: 84, centerX: 9, bottom: 30, zOrder: 2 },
          child: [
            {
              type: 'Image',
              props: { skin: 'gameiii/ty_button_2.png', scaleX: 0.9, scaleY: 0.9, centerX: 0, centerY: 0 },
            },
            { type: 'Image', props: { skin: 'gameiii/cast_text.png', centerX: 0, centerY: -2 } },
          ],
        },
        { type: 'Box', props: { width: 317, height: 98, visible: false }, child: equipped },
        {
          type: 'Box',
          props: { var: 'letfBox', width: 430, height: 750, x: 0, centerY: 0, zOrder: 1, mouseThrough: true },
          child: [
            {
              type: 'Panel',
              props: {
                var: 'headIconPanel',
                x: 54,
                width: 175,
                height: 634,
                centerY: 23,
                direction: 'vertical',
                elasticEnabled: false,
              },
            },
            {
              type: 'Box',
              props: { var: 'box_fashion', x: 175, y: 264, width: 219, height: 459 },
              child: [
                {
                  type: 'List',
                  props: {
                    var: 'fashionList',
                    x: 14,
                    width: 149,
                    height: 338,
                    repeatX: 1,
                    repeatY: 2,
                    spaceY: 3,
                  },
                  child: [
                    {
                      type: 'Box',
                      props: { width: 95, height: 149, renderType: 'render' },
                      child: [
                        {
                          type: 'Image',
                          props: {
                            skin: 'gameiii/cast_skin_floor.png',
                            width: 95,
                            height: 149,
                            sizeGrid: '22,22,22,17',
                          },
                        },
                        {
                          type: 'Image',
                          props: { var: 'skinIcon', width: 88, height: 88, centerX: 0, y: 8 },
                        },
                        {
                          type: 'Label',
                          props: {
                            var: 'skinLabel',
                            ...TEXT,
                            width: 87,
                            height: 44,
                            centerX: 0,
                            y: 100,
                            wordWrap: true,
                            align: 'center',
                            valign: 'middle',
                          },
                        },
                        {
                          type: 'Image',
                          props: {
                            var: 'img_select',
                            skin: 'gameiii/cast_akin_select.png',
                            sizeGrid: '22,22,22,17',
                            width: 95,
                            height: 149,
                          },
                        },
                      ],
                    },
                  ],
                },
                { type: 'Panel', props: { width: 219, height: 459, visible: false } },
              ],
            },
            {
              type: 'Box',
              props: { var: 'box_back', width: 218, height: 78, x: 20, y: 18, mouseThrough: true },
              child: [
                {
                  type: 'Image',
                  props: { var: 'close_btn', skin: 'gameiii/ty_return.png' },
                  child: [reach(4, 4)],
                },
              ],
            },
          ],
        },
      ],
    },
  ],
} as const satisfies LayoutRecord
