import type { LayoutRecord } from '../../engine/layout/LayoutRecord'
import { DESIGN } from './menuParts'

/** Of both loading screens. */
export const loadingViewLayout = {
  type: 'UIBaseView',
  props: { left: 0, right: 0, height: 750 },
  child: [
    { type: 'Image', props: { var: 'bg', skin: 'loading/loading_bg.jpg', centerX: 0, centerY: 0 } },
    {
      type: 'Box',
      props: { var: 'box_content', ...DESIGN },
      child: [
        {
          type: 'Image',
          props: { var: 'img_proFloor', skin: 'loading/jindu_2.png', centerX: 0, bottom: 59 },
        },
        {
          type: 'Image',
          props: {
            var: 'light',
            skin: 'loading/cg_jindu_3_1.png',
            anchorX: 0.5,
            anchorY: 0.5,
            x: 64,
            y: 687,
            visible: false,
          },
        },
        {
          type: 'Image',
          props: { var: 'img_proFull', skin: 'loading/jindu_1.png', centerX: 0, bottom: 59 },
          child: [
            // The bar is seen as far as this reaches.
            { type: 'Box', props: { var: 'proImg', width: 300, height: 9, renderType: 'mask' } },
          ],
        },
        {
          type: 'Image',
          props: { var: 'title', skin: 'loading/logo.png', centerX: -29, top: 13, scaleX: 0.9, scaleY: 0.9 },
        },
        {
          type: 'Label',
          props: {
            var: 'plottext',
            text: '首次加载耗时较长，请耐心等待',
            width: 1192,
            height: 50,
            centerX: 0,
            bottom: 78,
            wordWrap: true,
            align: 'center',
            valign: 'middle',
            fontSize: 20,
            color: '#efe6d2',
            stroke: 2,
            strokeColor: '#12161c',
          },
        },
      ],
    },
  ],
} as const satisfies LayoutRecord
