/*
 * Follows the links from the sign-in page through the terms of use to the privacy policy and back
 * without an account, checking titles, the section marked as current and the focus. A second test
 * opens the privacy policy with a malformed section name and compares its text colour before,
 * during and after printing.
 */
import { expect, test } from './shop.ts';

test('the legal texts are open to everyone and open at the section a link names', async ({
  page,
  shop,
}) => {
  await shop.open('/entrar');
  await page.getByRole('link', { name: 'Termos de uso' }).click();
  await expect(page).toHaveTitle('Termos de uso | Torvi');
  const sections = page.getByRole('navigation', { name: 'Nesta página' });
  // A locator is looked up anew at each use, so this one also serves for the privacy policy below.
  const inView = sections.locator('[aria-current=location]');
  await expect(inView).toHaveText('1.Quem somos');

  await sections.getByRole('link', { name: 'Lei e foro' }).click();
  await expect(inView).toHaveText('15.Lei e foro');
  await expect(page.getByRole('heading', { name: 'Lei e foro' })).toBeFocused();
  await sections.getByRole('link', { name: 'Suspensão e encerramento' }).click();
  const ending = page.getByRole('region', { name: 'Suspensão e encerramento' });
  await ending.getByRole('link', { name: 'Política de privacidade' }).click();
  await expect(page).toHaveURL(/\/privacidade#retencao$/);
  await expect(inView).toHaveText('6.Por quanto tempo guardamos');

  await page.getByRole('link', { name: 'Entrar' }).click();
  await expect(page).toHaveTitle('Entrar | Torvi');
});

test('a mistyped section still opens the page, which prints light', async ({ page, shop }) => {
  await page.emulateMedia({ colorScheme: 'dark' });
  // The name ends in the middle of a percent escape, for which `decodeURIComponent` throws a
  // URIError.
  await shop.open('/privacidade#%E0%A4%A');
  const heading = page.getByRole('heading', { name: 'Política de privacidade', level: 1 });
  await expect(heading).toBeVisible();
  const ink = () => heading.evaluate((element) => getComputedStyle(element).color);
  const onScreen = await ink();
  // Fires the browser's print event by hand, so the page's own listener has to change the colour
  // without a print dialog.
  await page.evaluate(() => dispatchEvent(new Event('beforeprint')));
  expect(await ink()).toBe('rgb(14, 14, 20)');
  await page.evaluate(() => dispatchEvent(new Event('afterprint')));
  expect(await ink()).toBe(onScreen);
});
