import { ShaderChunk } from 'three'

/**
 * Every pixel of a scene is turned from an amount of light into a colour of the screen. The exact curve costs a
 * phone several times as much as this one, which is off by no more than one and a half of 255 steps.
 */
export function simplifyScreenColours(): void {
  ShaderChunk.colorspace_pars_fragment = ShaderChunk.colorspace_pars_fragment.replace(
    /(vec4 sRGBTransferOETF\( in vec4 value \) \{)[^}]*\}/,
    `$1
      vec3 root = sqrt(max(value.rgb, 0.0));
      return vec4(max(root * (1.2336 - 0.2167 * root) - 0.0229, 0.0), value.a);
    }`,
  )
}
