/*
 * Describes a loading screen as plain data: a map picture in a frame, a panel with title and text
 * below it, and a progress bar along the bottom. The nodes with a `var` are the ones meant to be
 * filled from outside, and several images and labels start without a skin or text. The bar is two
 * pictures in the same place, the upper one cut off by a mask that starts at width 0. The frame is
 * 795 x 455 and the map 763 x 423, which leaves a rim of 16 on each side.
 */
import type { LayoutRecord } from '../../engine/layout/LayoutRecord'
import { BACKDROP, DESIGN, INK_SHEET, LIGHT } from './menuParts'

/**
 * Spread this before a label's own values, because the later key wins: `viewtips` sets 20 after
 * the spread and gets 20, but would fall back to 22 if the spread came last.
 */
const TEXT = { ...LIGHT, fontSize: 22 } as const
/**
 * Shared by the empty and the full bar, so that one lies exactly on the other. The width is also
 * the far end for the mask `proImg`: at 655 half of the full bar is seen, at 1310 all of it.
 * Whoever changes the width here must change the code that widens the mask too.
 */
const BAR = { centerX: 0, bottom: 36, width: 1310 } as const

/** The last screen before a match: its map, what is told of it, a bar. */
export const matchLoadLayout = {
  type: 'UIBaseView',
  props: { left: 0, right: 0, height: 750 },
  child: [
    {
      type: 'Box',
      props: {
        var: 'contentView',
        ...DESIGN,
        anchorX: 0.5,
        anchorY: 0.5,
      },
      child: [
        { type: 'Image', props: { var: 'bg', ...BACKDROP, skin: 'gameiii/mate_bg_1.jpg' } },
        {
          type: 'Image',
          props: {
            skin: 'gameiii/map_floor.png',
            centerX: 0,
            y: 34,
            width: 795,
            height: 455,
            sizeGrid: '40,40,40,40',
          },
        },
        { type: 'Image', props: { var: 'img_map', width: 763, height: 423, centerX: 0, y: 50 } },
        {
          type: 'Panel',
          props: { width: 990, centerX: 0, top: 494, bottom: 77 },
          child: [
            { type: 'Image', props: { ...INK_SHEET, left: 0, right: 0, top: 0, bottom: 0, alpha: 0.9 } },
            {
              type: 'Label',
              props: {
                var: 'viewtitle',
                ...LIGHT,
                font: 'title',
                fontSize: 30,
                color: '#e9c46a',
                left: 0,
                right: 0,
                bottom: 122,
                align: 'center',
              },
            },
            {
              type: 'Label',
              props: {
                var: 'viewcontent',
                ...TEXT,
                width: 880,
                height: 105,
                centerX: 0,
                bottom: 16,
                wordWrap: true,
                leading: 4,
                align: 'center',
                valign: 'middle',
              },
            },
          ],
        },
        {
          type: 'Label',
          props: {
            var: 'viewtips',
            ...TEXT,
            fontSize: 20,
            width: 700,
            height: 30,
            centerX: 0,
            bottom: 44,
            align: 'center',
            valign: 'middle',
          },
        },
        {
          type: 'Image',
          props: {
            skin: 'gameiii/vs_loading.png',
            anchorX: 0.5,
            anchorY: 0.5,
            centerX: 0,
            bottom: 70,
            visible: false,
          },
        },
        { type: 'Image', props: { var: 'img_proFloor', ...BAR, skin: 'loading/jindu_2.png' } },
        {
          type: 'Image',
          props: {
            var: 'light',
            skin: 'loading/cg_jindu_3_1.png',
            anchorX: 0.5,
            anchorY: 0.5,
            x: 64,
            y: 710,
            visible: false,
          },
        },
        {
          type: 'Image',
          props: { var: 'img_proFull', ...BAR, skin: 'loading/jindu_1.png' },
          // The bar is seen as far as this reaches.
          child: [{ type: 'Box', props: { var: 'proImg', width: 0, height: 9, renderType: 'mask' } }],
        },
        {
          type: 'Label',
          props: {
            var: 'lb_spare',
            ...TEXT,
            text: '交通安全，人人有责',
            width: 1132,
            centerX: 0,
            bottom: 90,
            wordWrap: true,
            visible: false,
          },
        },
      ],
    },
  ],
} as const satisfies LayoutRecord
