/** One of the steps that a loading screen shows as one bar. */
export class LoadStep {
  constructor(
    readonly name: string,
    /** From 0 to 1. */
    public progress = 0,
  ) {}
}
