import type { Page } from '@playwright/test';

/** Types a code and Enter, some readers send two, at a reader's pace, however busy the machine is. */
export async function barcodeReader(page: Page, code: string, enters = 1) {
  const device = await page.context().newCDPSession(page);
  return async () => {
    const start = Date.now() / 1000;
    for (const [index, key] of [...code, ...Array(enters).fill('Enter')].entries()) {
      const isEnter = key === 'Enter';
      await device.send('Input.dispatchKeyEvent', {
        type: 'keyDown',
        key,
        text: isEnter ? '\r' : key,
        windowsVirtualKeyCode: isEnter ? 13 : key.charCodeAt(0),
        timestamp: start + index * 0.005,
      });
      await device.send('Input.dispatchKeyEvent', { type: 'keyUp', key });
    }
  };
}
