import type { Page } from '@playwright/test';
import { demoPassword } from '@torvi/local-api/demo/demoShop.ts';

/**
 * Opens a screen of the app as the owner of the demo shop. The page itself signs in: requests from
 * outside of it would refuse the throw-away certificate.
 */
export async function openSignedIn(page: Page, app: string, path: string) {
  // Any address of the same origin will do that loads nothing of the app.
  await page.goto(`${app}/manifest.webmanifest`, { timeout: 60_000 });
  const credentials = { email: 'dona@loja.example', password: demoPassword() };
  await page.evaluate(async (body) => {
    const headers = { 'content-type': 'application/json', 'x-requested-with': 'fetch' };
    await fetch('/api/auth/login', { method: 'POST', headers, body });
  }, JSON.stringify(credentials));
  await page.goto(app + path, { timeout: 60_000 });
}
