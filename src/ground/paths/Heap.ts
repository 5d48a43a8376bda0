/** A binary heap: the element with the lowest score comes out first. */
export class Heap<T> {
  readonly content: T[] = []

  /**
   * Called anew at each comparison, so a waiting element's score may change only together with
   * `rescore`.
   */
  constructor(private readonly scoreFunction: (element: T) => number) {}

  push(element: T): void {
    this.rise(this.content.push(element) - 1)
  }

  pop(): T | undefined {
    const { content } = this
    const first = content[0]
    // With one element left, `last` is `first` and nothing sinks; an empty heap gives undefined.
    const last = content.pop() as T
    if (content.length > 0) {
      content[0] = last
      this.sink()
    }
    return first
  }

  /** The element's score has become lower. */
  rescore(element: T): void {
    // Searches the whole list; the element must be in it, and a raised score would not be moved
    // down.
    this.rise(this.content.indexOf(element))
  }

  private rise(place: number): void {
    const { content, scoreFunction } = this
    const element = content[place] as T
    const score = scoreFunction(element)
    while (place > 0) {
      // Place 5 gives (6 >> 1) - 1 = 2, whose children are 5 and 6.
      const above = ((place + 1) >> 1) - 1
      const parent = content[above] as T
      if (score >= scoreFunction(parent)) break
      content[place] = parent
      place = above
    }
    content[place] = element
  }

  private sink(): void {
    const { content, scoreFunction } = this
    const element = content[0] as T
    const score = scoreFunction(element)
    let place = 0
    for (;;) {
      // The smaller of the two children must move up, or it would end below its larger sibling.
      let below = place * 2 + 1
      if (below >= content.length) break
      if (
        below + 1 < content.length &&
        scoreFunction(content[below + 1] as T) < scoreFunction(content[below] as T)
      )
        below++
      if (scoreFunction(content[below] as T) >= score) break
      content[place] = content[below] as T
      place = below
    }
    content[place] = element
  }
}
