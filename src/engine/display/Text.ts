import { Label } from './Label'

/** Plain text, as debug readouts use it. */
export class Text extends Label {}
