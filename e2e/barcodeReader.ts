import type { Page } from '@playwright/test';
import { realNow } from '../tools/testClock.ts';

/** Returns a function that types a code as fast as a barcode scanner. Some scanners send Enter twice: see `enters`. */
export const barcodeReader = (page: Page, code: string, enters = 1) =>
  keysAtPace(page, [...code, ...Array(enters).fill('Enter')], 5);

/**
 * Returns a function that presses keys with exact pauses. The events carry their own times, so that a slow machine
 * doesn't matter.
 */
export async function keysAtPace(page: Page, keys: string[], pauseMs: number) {
  const device = await page.context().newCDPSession(page);
  return async () => {
    // Browsers give key events the real time, not the one at which tests begin.
    const start = realNow() / 1000;
    for (const [index, key] of keys.entries()) {
      const isEnter = key === 'Enter';
      await device.send('Input.dispatchKeyEvent', {
        type: 'keyDown',
        key,
        text: isEnter ? '\r' : key,
        windowsVirtualKeyCode: isEnter ? 13 : key.charCodeAt(0),
        timestamp: start + (index * pauseMs) / 1000,
      });
      await device.send('Input.dispatchKeyEvent', { type: 'keyUp', key });
    }
  };
}
