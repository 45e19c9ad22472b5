import type { Page } from '@playwright/test';
import { demoPassword } from '@torvi/local-api/demo/demoShop.ts';

/**
 * Opens a page of the app as the owner of the demo store. The sign-in request is sent from within the browser, which
 * accepts the self-signed certificate.
 */
export async function openSignedIn(page: Page, app: string, path: string) {
  // The request must be sent from a page of the same origin. The manifest is used as that page, because it doesn't
  // start the app.
  await page.goto(`${app}/manifest.webmanifest`, { timeout: 60_000 });
  await ask(page, '/auth/login', { email: 'dona@loja.example', password: demoPassword() });
  await page.goto(app + path, { timeout: 60_000 });
}

/** Sends a request from within the page: POST with a body, otherwise GET. Returns the parsed JSON. */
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
