import { setImmediate as othersFirst } from 'node:timers/promises';
import type { Db } from '../database/database.ts';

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

/**
 * Does long work on the database, such as deleting thousands of records, step by step. Pauses between the steps like
 * `iterateWithPauses`, and stops when the database is closed.
 */
export async function runWithPauses(db: Db, steps: Generator<void>) {
  const whileOpen = function* () {
    while (db.open && !steps.next().done) yield;
  };
  const running = iterateWithPauses(whileOpen());
  while (!(await running.next()).done);
}

function nextTurn(): Promise<void> {
  lastTurn = lastTurn.then(() => othersFirst());
  return lastTurn;
}
