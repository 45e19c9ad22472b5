import { setImmediate as othersFirst } from 'node:timers/promises';

const turnMs = 8;
let lastTurn = Promise.resolve();

/**
 * Iterates over a long list and pauses regularly, so that the server can answer other requests. Several such iterations
 * take turns.
 */
export async function* iterateWithPauses<Item>(items: Iterable<Item>): AsyncGenerator<Item> {
  await nextTurn();
  let end = performance.now() + turnMs;
  for (const item of items) {
    yield item;
    if (performance.now() < end) continue;
    await nextTurn();
    end = performance.now() + turnMs;
  }
}

function nextTurn(): Promise<void> {
  lastTurn = lastTurn.then(() => othersFirst());
  return lastTurn;
}
