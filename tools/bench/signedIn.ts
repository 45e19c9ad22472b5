import type { Page } from '@playwright/test';
import { demoPassword } from '@torvi/local-api/demo/demoShop.ts';

/**
 * Opens a screen of the app as the owner of the demo shop. The page itself signs in: requests from
 * outside of it would refuse the throw-away certificate.
 */
export async function openSignedIn(page: Page, app: string, path: string) {
  // Any address of the same origin will do that loads nothing of the app.
  await page.goto(`${app}/manifest.webmanifest`, { timeout: 60_000 });
  await ask(page, '/auth/login', { email: 'dona@loja.example', password: demoPassword() });
  await page.goto(app + path, { timeout: 60_000 });
}

/** Asks the server as the page does, or sends it something. */
export function ask<Answer>(page: Page, path: string, body?: object): Promise<Answer> {
  const request = {
    method: body ? 'POST' : 'GET',
    headers: { 'content-type': 'application/json', 'x-requested-with': 'fetch' },
    ...(body && { body: JSON.stringify(body) }),
  };
  return page.evaluate(async ([url, init]) => (await fetch(url, init)).json(), [
    `/api${path}`,
    request,
  ] as const);
}
