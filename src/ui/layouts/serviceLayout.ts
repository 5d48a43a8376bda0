/*
 * A plain data record for a contact notice: a faint full-width backdrop with a centred paper panel
 * holding a title, a message and one button. Nothing here runs except the call to `reach`, which
 * supplies the button's first child while the module loads. Nodes that carry a `var` are named by
 * it.
 */
import type { LayoutRecord } from '../../engine/layout/LayoutRecord'
import { reach } from './menuParts'

/**
 * `as const` keeps names and numbers as literal types, and `satisfies` checks the shape without
 * widening them. The message ends at 96 + 157 = 253 of the panel's 346, so with `bottom: 20` a
 * button taller than 73 would run into it.
 */
export const serviceLayout = {
  type: 'UIBaseView',
  props: { left: 0, right: 0, height: 750 },
  child: [
    { type: 'Box', props: { var: 'bg', left: 0, right: 0, height: 750, bgColor: '#12161c', alpha: 0.2 } },
    {
      type: 'Image',
      props: {
        var: 'service_bg',
        skin: 'game/panel_paper.png',
        sizeGrid: '60,60,60,60',
        width: 583,
        height: 346,
        centerX: 0,
        centerY: 0,
      },
      child: [
        {
          type: 'Label',
          props: {
            var: 'lab_title',
            text: '联系客服',
            font: 'title',
            fontSize: 45,
            color: '#12161c',
            centerX: 0,
            top: 26,
          },
        },
        {
          type: 'Label',
          props: {
            var: 'lab_contact',
            text: '有话想说？\n到游戏的项目页留言即可',
            width: 511,
            height: 157,
            centerX: 0,
            top: 96,
            fontSize: 38,
            leading: 15,
            color: '#12161c',
            align: 'center',
            valign: 'middle',
            wordWrap: true,
          },
        },
        {
          type: 'Image',
          props: { var: 'ok_btn', skin: 'gameiii/ty_button_1.png', centerX: 0, bottom: 20 },
          child: [
            reach(0, 9),
            { type: 'Label', props: { text: '确定', fontSize: 30, centerX: 0, centerY: 0 } },
          ],
        },
      ],
    },
  ],
} as const satisfies LayoutRecord
