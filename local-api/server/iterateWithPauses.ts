import { setImmediate as othersFirst } from 'node:timers/promises';

const turnMs = 8;
let lastTurn = Promise.resolve();

/** Goes through a long list, and answers other requests in between, however many such lists there are. */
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
