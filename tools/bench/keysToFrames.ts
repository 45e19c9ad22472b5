import type { Page } from '@playwright/test';

/** For each of ten keys, from its press to the end of the frame that shows it. */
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
