/** Generator of random numbers. Its sequence is the same at every start, so that the demo data stays the same. */
export class Chance {
  #state = 20_240_305;

  /** Returns a number of at least 0 and less than 1. */
  next(): number {
    this.#state = (this.#state * 48_271) % 2_147_483_647;
    return this.#state / 2_147_483_647;
  }

  isOneIn(count: number): boolean {
    return this.next() < 1 / count;
  }

  /** Returns an integer from 1 to `max`. */
  upTo(max: number): number {
    return 1 + Math.floor(this.next() * max);
  }

  /** Returns a random item. Items at the beginning of the list are chosen more often. */
  favourite<Item>(items: readonly Item[]): Item | undefined {
    return items[Math.floor(this.next() ** 2 * items.length)];
  }

  any<Item>(items: readonly Item[]): Item | undefined {
    return items[Math.floor(this.next() * items.length)];
  }
}
