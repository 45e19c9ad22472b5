import { setTimeout as sleep } from 'node:timers/promises';
import { runInQueue } from './runInQueue.ts';

const longestTurnMs = 10_000;

/**
 * Receives and reads the uploads of a store one after another, because each can take much memory. The server doesn't
 * receive the files that wait.
 *
 * After 10 seconds, the next upload begins too: with a broken connection, the rest of a file may never arrive.
 */
export async function readInTurn<Content>(
  storeId: string,
  read: () => Promise<Content>,
): Promise<Content> {
  const { reading } = await runInQueue(`uploads of ${storeId}`, async () => {
    const reading = read();
    await Promise.race([reading, sleep(longestTurnMs, undefined, { ref: false })]);
    // In an object, because a returned promise would be awaited here.
    return { reading };
  });
  return reading;
}
