import type { Page } from '@playwright/test';

/** Types a code and Enter, some readers send two, at a reader's pace. */
export const barcodeReader = (page: Page, code: string, enters = 1) =>
  keysAtPace(page, [...code, ...Array(enters).fill('Enter')], 5);

/** Presses keys with exactly these pauses between them, however busy the machine is. */
export async function keysAtPace(page: Page, keys: string[], pauseMs: number) {
  const device = await page.context().newCDPSession(page);
  return async () => {
    const start = Date.now() / 1000;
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
