import { setImmediate as othersFirst } from 'node:timers/promises';

const turnMs = 8;

/** Goes through a long list, and answers other requests in between. */
export async function* inTurns<Item>(items: Iterable<Item>): AsyncGenerator<Item> {
  let end = performance.now() + turnMs;
  for (const item of items) {
    yield item;
    if (performance.now() < end) continue;
    await othersFirst();
    end = performance.now() + turnMs;
  }
}
