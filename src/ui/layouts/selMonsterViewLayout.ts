/*
 * Lays out a selection screen: a column of head icons at the left, a large figure with its name
 * board in the middle, and the button to begin at the right. Nodes without a zOrder stack in the
 * order they are listed, so the backdrop must stay first and touchBox directly above it. The
 * figure box takes no mouse input and the left column lets it through where it is empty, so that a
 * drag there can still reach touchBox. The attribute and skill panels are complete but start
 * hidden, and the shared pieces come from menuParts.
 */
import type { LayoutRecord } from '../../engine/layout/LayoutRecord'
import {
  ABILITIES,
  BACKDROP,
  HINT,
  HINT_TEXT,
  INK_SHEET,
  LIGHT,
  loadingPie,
  OVER_ALL,
  reach,
} from './menuParts'

/**
 * Base for the labels inside the hidden attribute and skill panels; the visible labels of this
 * screen start from LIGHT directly, so a new size here changes nothing that is seen at the start.
 * Keys after the spread win: skillname takes 24 and both cooldown labels 22, while lab_skillDesc
 * stays at 20 and changes only its colour. The panels are hidden by their outermost node, and that
 * hides what is inside too. The frame around skill_btn is such a node and has no var, so making
 * skill_btn itself visible would not bring it into view.
 */
const TEXT = { ...LIGHT, fontSize: 20 } as const
/** Nothing shows these: no table has what they would tell. */
const UNSEEN = { visible: false, zOrder: 10 } as const

/**
 * The anchor of box_model lies at 0.92 of its height, about 670 of 728, and is put at y 660, so
 * scaling the box keeps that low point in place and the figure grows upward from it. The name
 * labels are made narrow on purpose: at size 48 in a width of 52 one character fits on a line, and
 * wordWrap turns the name into a column. Tips1 repeats the centerX 450 and bottom 50 of box_start
 * after spreading HINT, so the hint lies over the start button; move both together.
 */
export const selMonsterViewLayout = {
  type: 'UIBaseView',
  props: { left: 0, right: 0, top: 0, bottom: 0 },
  child: [
    {
      type: 'Box',
      props: { var: 'contentView', left: 0, right: 0, height: 750, centerY: 0 },
      child: [
        { type: 'Image', props: { var: 'bg', ...BACKDROP, skin: 'gameiii/cast_bg.jpg' } },
        { type: 'Box', props: { var: 'touchBox', ...OVER_ALL } },
        loadingPie('正在醒来', { centerX: -82, y: 374 }),
        {
          type: 'Box',
          props: { var: 'letfBox', width: 333, height: 750, x: 0, centerY: 0, mouseThrough: true },
          child: [
            { type: 'Image', props: { skin: 'game/boss_floor.png', zOrder: -1, centerY: 0, visible: false } },
            {
              type: 'Panel',
              props: { var: 'headIconPanel', width: 293, height: 750, direction: 'vertical' },
            },
            {
              type: 'Image',
              props: {
                var: 'close_btn',
                skin: 'gameiii/ty_return.png',
                anchorX: 1,
                anchorY: 1,
                x: 96,
                y: 96,
              },
              child: [reach(4, 4)],
            },
          ],
        },
        {
          type: 'Box',
          props: {
            var: 'box_model',
            width: 550,
            height: 728,
            anchorX: 0.5,
            anchorY: 0.92,
            centerX: -98,
            y: 660,
            zOrder: 1,
            mouseEnabled: false,
          },
          child: [
            {
              type: 'Image',
              props: {
                var: 'nameBg1',
                skin: 'gameiii/cast_name_board.png',
                anchorX: 0.5,
                anchorY: 0.5,
                x: 74,
                y: 300,
              },
              child: [
                {
                  type: 'Label',
                  props: {
                    var: 'skinName_txt',
                    ...LIGHT,
                    font: 'title',
                    text: '绾娘',
                    width: 52,
                    height: 300,
                    centerX: 20,
                    y: 44,
                    fontSize: 48,
                    color: '#fffac1',
                    wordWrap: true,
                    valign: 'top',
                    align: 'center',
                  },
                },
                {
                  type: 'Label',
                  props: {
                    var: 'profesor_txt',
                    ...LIGHT,
                    text: '汉服萝莉',
                    width: 26,
                    height: 300,
                    centerX: -24,
                    y: 60,
                    fontSize: 24,
                    wordWrap: true,
                    align: 'center',
                  },
                },
              ],
            },
          ],
        },
        {
          type: 'Label',
          props: {
            var: 'lab_freeTimeLeft',
            ...LIGHT,
            fontSize: 23,
            color: '#e9c46a',
            centerX: -84,
            y: 645,
            zOrder: 2,
            visible: false,
          },
        },
        {
          type: 'Box',
          props: { var: 'btn_try', width: 200, height: 84, centerX: -70, bottom: 48, zOrder: 2 },
          child: [
            {
              type: 'Image',
              props: { skin: 'gameiii/ty_button_2.png', scaleX: 0.9, scaleY: 0.9, centerX: 0, centerY: 0 },
            },
            { type: 'Image', props: { skin: 'gameiii/cast_text.png', centerX: 0, centerY: -2 } },
          ],
        },
        {
          type: 'Box',
          props: {
            var: 'box_start',
            width: 397,
            height: 170,
            centerX: 450,
            bottom: 50,
            zOrder: 1,
            mouseThrough: true,
          },
          child: [
            {
              type: 'Image',
              props: { skin: 'game/tip_floor.png', width: 240, height: 44, alpha: 0.4, visible: false },
            },
            {
              type: 'Image',
              props: { skin: 'goodsIconiii/quality_5.png', width: 48, height: 48, visible: false },
              child: [
                {
                  type: 'Image',
                  props: { skin: 'goodsIconiii/pass.png', width: 40, height: 40, centerX: 0, centerY: 0 },
                },
              ],
            },
            {
              type: 'Label',
              props: {
                var: 'lab_passNum',
                ...LIGHT,
                text: 'x1',
                width: 40,
                height: 31,
                fontSize: 27,
                align: 'center',
                visible: false,
              },
            },
            {
              type: 'Image',
              props: {
                var: 'start_btn',
                skin: 'gameiii/ty_button_ho.png',
                sizeGrid: '20,40,20,40',
                width: 277,
                height: 86,
                right: 28,
                bottom: 0,
                anchorX: 0.5,
                anchorY: 0.5,
              },
              child: [
                {
                  type: 'Label',
                  props: {
                    font: 'title',
                    fontSize: 40,
                    color: '#f7e3c4',
                    text: '入夜',
                    centerX: 0,
                    centerY: -2,
                  },
                },
              ],
            },
          ],
        },
        {
          type: 'Image',
          props: { var: 'attribute_btn', ...UNSEEN, width: 84, height: 84, centerX: 233, y: 66 },
          child: [{ type: 'Label', props: { ...TEXT, text: '属性', centerX: 0, centerY: 0 } }],
        },
        {
          type: 'Box',
          props: { var: 'attributebox', ...UNSEEN, width: 293, height: 267, centerX: 55, y: 44 },
          child: [
            {
              type: 'Image',
              props: {
                var: 'img_radarFrame',
                skin: 'gameiii/angle_selection_tips.png',
                sizeGrid: '60,60,60,60',
                width: 282,
                height: 264,
                centerX: 0,
                centerY: 0,
              },
            },
            ...ABILITIES,
          ],
        },
        {
          type: 'Image',
          props: {
            ...UNSEEN,
            skin: 'gameiii/cast_icon_floor.png',
            width: 95,
            height: 95,
            right: 408,
            y: 197,
          },
          child: [
            { type: 'Image', props: { var: 'skill_btn', width: 86, height: 86, centerX: 0, centerY: 0 } },
            { type: 'Label', props: { ...TEXT, text: '技能', centerX: 0, bottom: 2 } },
          ],
        },
        {
          type: 'Box',
          props: { var: 'skillbox', ...UNSEEN, width: 293, height: 267, right: 490, y: 192 },
          child: [
            { type: 'Image', props: { ...INK_SHEET, width: 293, height: 267 } },
            {
              type: 'Label',
              props: {
                var: 'skillname',
                ...TEXT,
                width: 206,
                height: 24,
                centerX: 0,
                y: 20,
                fontSize: 24,
                align: 'center',
              },
            },
            { type: 'Label', props: { ...TEXT, fontSize: 22, text: '冷却', x: 60, y: 60 } },
            { type: 'Label', props: { var: 'skillCD', ...TEXT, fontSize: 22, x: 116, y: 60 } },
            {
              type: 'Label',
              props: {
                var: 'lab_skillDesc',
                ...TEXT,
                color: '#9bc2de',
                width: 230,
                height: 154,
                centerX: 0,
                y: 96,
                wordWrap: true,
              },
            },
          ],
        },
        {
          type: 'Box',
          props: { var: 'Tips1', ...HINT, centerX: 450, bottom: 50 },
          child: [
            {
              type: 'ShouZhi_ani',
              props: { var: 'cAni1', runtime: 'ui.ani.ShouZhi_aniUI', x: 222, y: 240 },
            },
            {
              type: 'Label',
              props: { var: 'Tip_text1', ...HINT_TEXT, text: '点击此处进入游戏', centerX: 4, y: 138.5 },
            },
          ],
        },
      ],
    },
  ],
} as const satisfies LayoutRecord
