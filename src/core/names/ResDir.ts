/** Folders below `public/res/`, each with its ending slash. */
export const CfgDir = 'cfg/'
export const NavMeshDir = 'cfg/navMesh/'
/** Models, scenes and effects. */
export const Res3DDir = '3d/'

/** Icons of skills, props and the HUD. */
export const GameIconDir = 'gameiii/'
/** Portraits, head icons and award icons. */
export const PortraitDir = 'headIconiii/'
/** Icons of skins, also in counts and dialogs. */
export const SkinIconDir = 'headIconiii/'
export const GoodsIconDir = 'goodsIconiii/'
export const CurrencyIconDir = 'commercializeiii/'
export const BuffIconDir = 'gameiii/'
/** Faces of bot players: "ua", a number and ".jpg". */
export const FakeIconDir = 'fakeIcons/'

/** Sounds that belong to a place on the map. */
export const MapSoundDir = 'mapSounds/'
export const SoundDir2 = 'interfaceSounds/'
export const SoundDir3 = 'beginnerGuide/'
