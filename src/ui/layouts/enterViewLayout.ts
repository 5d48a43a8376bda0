/*
 * Lays out the entry screen: a painted scene at the back, and over it the logo, the start button,
 * two round buttons at the left edge, notices and small corner buttons. Nodes with a `var` are the
 * ones code can reach, while a `compId` is what the animations aim at. One animation brings in the
 * logo and then the start button; the other makes the start text glow and fade. Both rely on the
 * ids 3, 4 and 5, so an id and its `target` must change together.
 */
import type { LayoutRecord } from '../../engine/layout/LayoutRecord'
import { reach } from './menuParts'

/** The painting's bridge, with name and way in above each other: its place beside the middle. */
const BRIDGE = -29

/**
 * Shared by the settings and user buttons. Scaled by 0.7, the 150 pixels are drawn as 105, and the
 * bottoms 119 and 12 lie 107 apart, which leaves 2 pixels between the two. A larger scale makes
 * them overlap unless the offsets move too.
 */
const SEAL = { width: 150, height: 150, scaleX: 0.7, scaleY: 0.7, left: 10 } as const
/**
 * The four notice lines share this style and stand 26 apart, at 0, 26, 52 and 78, inside a box 108
 * high.
 */
const NOTICE = { fontSize: 20, color: '#efe6d2', stroke: 2, strokeColor: '#12161c', centerX: 0 } as const

/**
 * In `ani1` the logo waits unseen for 10 frames, then slides from -35 to 10 and is in place at
 * frame 45, 1.5 seconds at 30 frames a second. The start button begins to fade in at that same
 * frame and is full at 80. `ani2` takes 120 frames at 60 a second, so 2 seconds, and ends on the
 * 0.3 it began with, so a repeat shows no jump. It fades node 5 while `ani1` fades its parent,
 * node 4, so neither overwrites the other's alpha. `guidebox` starts at 230, just above the start
 * button's top at 94 + 131 = 225.
 */
export const enterViewLayout = {
  type: 'UIBaseView',
  props: { left: 0, right: 0, height: 750 },
  child: [
    {
      type: 'MainScene',
      props: { var: 'mainScene', runtime: 'ui.ani.MainSceneUI', centerX: 0, centerY: 0 },
    },
    {
      type: 'Box',
      props: { var: 'box_content', left: 12, right: 0, height: 750, centerY: 0 },
      child: [
        {
          type: 'Image',
          props: {
            var: 'btn_ageTip',
            skin: 'loading/16+.png',
            anchorX: 0.5,
            anchorY: 0.5,
            scaleX: 0.4,
            scaleY: 0.4,
            left: 10,
            top: 16,
          },
          child: [reach(30, 10)],
        },
        {
          type: 'Image',
          props: { var: 'pass_btn', skin: 'EnterUI/pass_text.png', right: 20, bottom: 20, visible: false },
        },
        {
          type: 'Image',
          compId: 3,
          props: { var: 'img_logo', skin: 'loading/logo.png', centerX: BRIDGE, y: 10 },
        },
        {
          type: 'Image',
          props: {
            var: 'privacy_btn',
            skin: 'loading/home_rivacy_agreement_1.png',
            right: 24,
            top: 16,
            visible: false,
          },
        },
        {
          type: 'Box',
          props: { var: 'set_btn', ...SEAL, bottom: 119 },
          child: [
            { type: 'Image', props: { skin: 'EnterUI/enter_icon_floor.png' } },
            { type: 'Image', props: { skin: 'EnterUI/enter_icon_1.png', centerX: 0, centerY: -8 } },
            { type: 'Image', props: { skin: 'EnterUI/enter_icon_text_1.png', centerX: 0, bottom: 0 } },
          ],
        },
        {
          type: 'Box',
          props: { var: 'user_btn', ...SEAL, bottom: 12 },
          child: [
            { type: 'Image', props: { var: 'user_bg', skin: 'EnterUI/enter_icon_floor.png' } },
            {
              type: 'Image',
              props: { var: 'user_image', skin: 'EnterUI/enter_icon_2.png', centerX: 0, centerY: -8 },
            },
            { type: 'Image', props: { skin: 'EnterUI/enter_icon_text_2.png', centerX: 0, bottom: 0 } },
          ],
        },
        {
          type: 'Box',
          props: { var: 'box_notice', width: 654, height: 108, centerX: BRIDGE, bottom: 0, visible: false },
          child: [
            { type: 'Label', props: { ...NOTICE, text: '抵制不良游戏，拒绝盗版游戏。', y: 0 } },
            { type: 'Label', props: { ...NOTICE, text: '注意自我保护，谨防受骗上当。', y: 26 } },
            { type: 'Label', props: { ...NOTICE, text: '适度游戏益脑，沉迷游戏伤身。', y: 52 } },
            { type: 'Label', props: { ...NOTICE, text: '合理安排时间，享受健康生活。', y: 78 } },
          ],
        },
        {
          type: 'Box',
          props: {
            var: 'start_btn',
            width: 483,
            height: 131,
            anchorX: 0.5,
            anchorY: 0.5,
            centerX: BRIDGE,
            bottom: 94,
          },
          child: [
            {
              type: 'Box',
              compId: 4,
              props: { width: 515, height: 68, anchorX: 0.5, anchorY: 0.5, x: 242, y: 66 },
              child: [
                { type: 'Image', props: { var: 'icon', skin: 'EnterUI/start_floor.png' } },
                {
                  type: 'Image',
                  compId: 5,
                  props: {
                    var: 'start_img',
                    skin: 'EnterUI/start_text_1.png',
                    anchorX: 0.5,
                    anchorY: 0.5,
                    x: 257,
                    y: 34,
                    alpha: 0.5,
                  },
                },
              ],
            },
          ],
        },
        // Seen by nobody: whoever knows it gets into the town without the tutorial.
        { type: 'Box', props: { var: 'guidebox', width: 170, height: 30, centerX: BRIDGE, bottom: 230 } },
      ],
    },
  ],
  animations: [
    {
      name: 'ani1',
      frameRate: 30,
      action: 1,
      nodes: [
        {
          target: 3,
          keyframes: {
            y: [
              { index: 0, value: -35 },
              { index: 10, value: -35, tween: true, tweenMethod: 'sineInOut' },
              { index: 45, value: 10 },
            ],
            alpha: [
              { index: 0, value: 0 },
              { index: 10, value: 0, tween: true, tweenMethod: 'sineInOut' },
              { index: 45, value: 1 },
            ],
          },
        },
        {
          target: 4,
          keyframes: {
            alpha: [
              { index: 0, value: 0 },
              { index: 45, value: 0, tween: true },
              { index: 80, value: 1 },
            ],
          },
        },
      ],
    },
    {
      name: 'ani2',
      frameRate: 60,
      action: 2,
      nodes: [
        {
          target: 5,
          keyframes: {
            alpha: [
              { index: 0, value: 0.3, tween: true, tweenMethod: 'sineInOut' },
              { index: 60, value: 1, tween: true, tweenMethod: 'sineInOut' },
              { index: 120, value: 0.3 },
            ],
          },
        },
      ],
    },
  ],
} as const satisfies LayoutRecord
