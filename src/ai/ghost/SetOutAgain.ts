import { BTChoice } from '../framework/BTChoice'

/** The ghost has been there, and is not any more: it was driven off, or who lies there has crawled away. */
export class SetOutAgain extends BTChoice {
  constructor(private readonly arrival: 'ArriveAtTargetMachine' | 'ArriveAtChangeRole') {
    super()
  }

  protected override choose(): void {
    this.write(this.arrival, false)
  }
}
