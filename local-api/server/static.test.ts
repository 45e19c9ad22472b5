/*
 * Passes Node's `win32` path functions to `placeIn`, so that the rules of Windows are tested on
 * every system.
 */
import { win32 } from 'node:path';
import { expect, test } from 'vitest';
import { placeIn } from './static.ts';

test('by the rules of Windows, too, no address leads out of the served folder', () => {
  const place = (address: string) => placeIn('C:\\torvi\\dist', address, win32);
  expect(place('/assets/app.js')).toBe('C:\\torvi\\dist\\assets\\app.js');
  // `dist-old` begins with the folder's own name, so only a comparison that includes the final
  // separator rejects it.
  for (const address of [
    '/..\\data\\torvi.db',
    '//..\\data\\torvi.key',
    '/assets/..\\..\\data\\torvi.db',
    '/../dist-old/index.html',
    '//server\\share\\..\\..\\..\\data\\torvi.db',
  ]) {
    expect(place(address), address).toBeUndefined();
  }
});
