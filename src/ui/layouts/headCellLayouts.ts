import type { LayoutRecord } from '../../engine/layout/LayoutRecord'
import { LIGHT } from './menuParts'

/** A ghost in the list of the ghost select. */
export const monsterHeadIconItemLayout = {
  type: 'View',
  props: { x: 80, y: 80, width: 160, height: 160, anchorX: 0.5, anchorY: 0.5 },
  child: [
    {
      type: 'Box',
      props: { width: 145, height: 146, scaleX: 1.1, scaleY: 1.1, centerX: 0, centerY: 0 },
      child: [
        {
          type: 'Image',
          props: {
            var: 'select_img',
            skin: 'gameiii/cast_head_select.png',
            centerX: 0,
            centerY: 0,
            visible: false,
          },
        },
        {
          type: 'Image',
          props: {
            var: 'floor_img',
            skin: 'gameiii/cast_head_floor_2.png',
            centerX: 0,
            centerY: 0,
            scaleX: 1.1,
            scaleY: 1.1,
          },
        },
        { type: 'Image', props: { var: 'icon_img', width: 111, height: 111, centerX: 0, centerY: 0 } },
        { type: 'Image', props: { var: 'lock_img', skin: 'gameiii/cast_lock.png', centerX: 0, bottom: 48 } },
      ],
    },
  ],
} as const satisfies LayoutRecord

/** A human role in the list of the role select. */
export const selectHeadIconItemLayout = {
  type: 'View',
  props: { width: 150, height: 100, anchorX: 0.5, anchorY: 0.5 },
  child: [
    {
      type: 'Box',
      props: { x: 75, width: 101, height: 100 },
      child: [
        { type: 'Image', props: { name: 'click', width: 166, height: 111 } },
        { type: 'Image', props: { var: 'select_img', x: 49, y: 5, visible: false } },
        {
          type: 'Image',
          props: {
            var: 'floor_img',
            skin: 'gameiii/cast_head_floor_1.png',
            x: 5,
            y: 8,
            width: 117,
            height: 111,
            scaleX: 0.8,
            scaleY: 0.8,
          },
        },
        {
          type: 'Image',
          props: {
            var: 'cover_img',
            skin: 'game/game_zhehao.png',
            x: 5,
            y: 8,
            width: 90,
            height: 86,
            visible: false,
          },
        },
        {
          type: 'Image',
          props: {
            var: 'teammate_tag',
            skin: 'commercializeiii/cast_teammate_floor.png',
            x: -13.5,
            y: -6,
            visible: false,
          },
          child: [
            {
              type: 'Label',
              props: {
                ...LIGHT,
                text: '队友选择',
                fontSize: 14,
                bold: true,
                rotation: -45,
                centerX: 0,
                centerY: 0,
              },
            },
          ],
        },
        {
          type: 'Image',
          props: { var: 'icon_img', skin: 'headIconiii/role_later.png', x: 6, y: 8, width: 90, height: 85 },
        },
        {
          type: 'Image',
          props: {
            var: 'bg_box',
            skin: 'gameiii/cast_role_select.png',
            sizeGrid: '30,30,30,30',
            width: 101,
            height: 100,
            visible: false,
          },
        },
        {
          type: 'Image',
          props: {
            var: 'lock_tag',
            skin: 'gameiii/cast_not_unlocked.png',
            centerX: 0,
            bottom: 0,
            visible: false,
          },
        },
      ],
    },
  ],
} as const satisfies LayoutRecord
