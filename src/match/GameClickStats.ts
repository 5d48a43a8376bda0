/** What the player's fingers and keys ask of the role. */
export class GameClickStats {
  /** Direction of the joystick in degrees. */
  rockerDeg = 0
  /** How far it is pushed, 0 to 1; -1 before it was touched. */
  rockerPer = 0
  /** Turn of the camera, to which the joystick's direction is relative. */
  cameraRtY = 0
  /** The sneak button is on. */
  click_SneakBtn = false

  reset(): void {
    this.rockerDeg = 0
    this.rockerPer = -1
    this.cameraRtY = 0
    this.click_SneakBtn = false
  }
}
