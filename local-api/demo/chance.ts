/** Chance that falls the same way at every start. */
export class Chance {
  #state = 20_240_305;

  /** From 0 up to 1. */
  next(): number {
    this.#state = (this.#state * 48_271) % 2_147_483_647;
    return this.#state / 2_147_483_647;
  }

  isOneIn(count: number): boolean {
    return this.next() < 1 / count;
  }

  /** From 1 to `max`. */
  upTo(max: number): number {
    return 1 + Math.floor(this.next() * max);
  }

  /** The first ones are the favourites. */
  favourite<Item>(items: readonly Item[]): Item | undefined {
    return items[Math.floor(this.next() ** 2 * items.length)];
  }

  any<Item>(items: readonly Item[]): Item | undefined {
    return items[Math.floor(this.next() * items.length)];
  }
}
