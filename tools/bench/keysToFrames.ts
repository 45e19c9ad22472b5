import type { Page } from '@playwright/test';

/**
 * Types ten digits into a field. Returns the milliseconds from each key press to the end of the frame that shows the
 * digit.
 */
export async function keysToFrames(page: Page, field: string): Promise<number[]> {
  await page.getByLabel(field, { exact: true }).click();
  await page.evaluate(`
    window.keyTimes = [];
    let pressed;
    const afterFrame = new MessageChannel();
    afterFrame.port1.onmessage = () => window.keyTimes.push(performance.now() - pressed);
    const field = document.activeElement;
    field.addEventListener('keydown', ({ timeStamp }) => { pressed = timeStamp; });
    field.addEventListener('input', () => {
      requestAnimationFrame(() => afterFrame.port2.postMessage(null));
    });
  `);
  await page.keyboard.type('1234567890', { delay: 150 });
  const times = await page.waitForFunction(() => window.keyTimes?.length === 10 && window.keyTimes);
  return (await times.jsonValue()) || [];
}

declare global {
  interface Window {
    keyTimes?: number[];
  }
}
