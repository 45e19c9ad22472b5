/*
 * Covers moving between stores when there is something to lose: an unsaved form, an open sale, a
 * second tab, or a request that fails. The tests switch through the menu and compare what the page
 * shows with the store that the server's session holds. Faults are set on the API just for the
 * switch request, or the whole server goes away. Since the switch helper only clicks, each test
 * itself waits for the outcome before it moves on.
 */
import type { Page } from '@playwright/test';
import { sessions } from '@torvi/local-api/accounts/sessions.ts';
import { users, userWithEmail } from '@torvi/local-api/accounts/users.ts';
import { stores } from '@torvi/local-api/stores/stores.ts';
import { expect, type Shop, test } from './shop.ts';

/** Returns the name of the session's current store on the server. */
function openStore({ api: { db } }: Shop): string | undefined {
  // Looks at the first session only, which is enough while a single browser context is signed in;
  // its tabs share one session.
  return stores.get(db, sessions.all(db)[0]?.companyId ?? '')?.name;
}

/**
 * The button's name carries the current store, so only its start is matched and the helper works
 * from either store. It returns right after the click, when the switch may still be waiting for a
 * question or an answer.
 */
async function switchTo(page: Page, store: string) {
  await page.getByRole('button', { name: /^Loja: / }).click();
  await page.getByRole('menuitem', { name: store }).click();
}

test('unsaved work holds its store until the user lets it go', async ({ page, shop }) => {
  await shop.signIn();
  await shop.open('/produtos/novo');
  const name = page.getByLabel('Nome do produto');
  await name.fill('Legging preta');

  const question = page.getByRole('alertdialog', { name: 'Sair sem salvar?' });
  await switchTo(page, 'Compasso Praia');
  await question.getByRole('button', { name: 'Continuar editando' }).click();
  await expect(question).toHaveCount(0);
  await expect(name).toHaveValue('Legging preta');
  // Staying must hold on the server as well: the switch may not be sent before the question is
  // answered.
  expect(openStore(shop)).toBe('Compasso Fitness');

  await switchTo(page, 'Compasso Praia');
  await question.getByRole('button', { name: 'Sair sem salvar' }).click();
  await expect(page.getByRole('button', { name: /^Loja: Compasso Praia/ })).toBeVisible();
  await expect(page).toHaveURL(`${shop.api.url}/inicio`);
  expect(openStore(shop)).toBe('Compasso Praia');

  await shop.open('/produtos/novo');
  await name.fill('Legging azul');
  // A tab in the same context shares the cookies, so a switch made there changes the store for
  // both tabs.
  const otherTab = await page.context().newPage();
  await otherTab.goto(`${shop.api.url}/inicio`);
  const otherTabs = otherTab.getByRole('alertdialog', { name: 'Trocar de loja em todas as abas?' });
  // This tab has no unsaved work of its own. The question comes because another tab does.
  await switchTo(otherTab, 'Compasso Fitness');
  await otherTabs.getByRole('button', { name: 'Ficar nesta loja' }).click();
  await expect(otherTabs).toHaveCount(0);
  expect(openStore(shop)).toBe('Compasso Praia');
  await expect(name).toHaveValue('Legging azul');

  await switchTo(otherTab, 'Compasso Fitness');
  await otherTabs.getByRole('button', { name: 'Trocar de loja' }).click();
  // After the consent in the other tab, the form is given up without a second question, and this
  // page lands on the start page of the new store.
  await expect(page.getByText('A loja foi trocada em outra aba.').first()).toBeVisible();
  await expect(page).toHaveURL(`${shop.api.url}/inicio`);
  for (const tab of [page, otherTab]) {
    await expect(tab.getByRole('button', { name: /^Loja: Compasso Fitness/ })).toBeVisible();
  }
});

test('each store keeps its own open sale', async ({ page, shop }) => {
  await shop.signIn();
  await shop.open('/vender');
  const sale = page.getByRole('list', { name: 'Itens da venda' });
  await page.getByRole('button', { name: /^Adicionar Bolsa de academia preta/ }).click();
  await expect(sale.getByRole('listitem')).toHaveCount(1);
  const store = (name: string) => page.getByRole('button', { name: `Loja: ${name}` });

  await switchTo(page, 'Compasso Praia');
  // Waits until the button names the new store. Loading another page earlier could cut off the
  // switch.
  await expect(store('Compasso Praia')).toBeVisible();
  await shop.open('/vender');
  await expect(page.getByText('Nenhum item ainda')).toBeVisible();
  await switchTo(page, 'Compasso Fitness');
  await expect(store('Compasso Fitness')).toBeVisible();
  await shop.open('/vender');
  // Back in the first store, the item added before must still be there, while the second store
  // began with an empty sale.
  await expect(sale.getByText('Bolsa de academia preta')).toBeVisible();
});

test('a browser without Web Locks, as on pages without HTTPS, can switch too', async ({
  page,
  shop,
}) => {
  // The property sits on the prototype, so it has to be deleted there; deleting it from navigator
  // itself would leave it readable. It happens before the page's scripts run, so they find no
  // locks from the start.
  await page.addInitScript(() => Reflect.deleteProperty(Navigator.prototype, 'locks'));
  await shop.signIn();
  await shop.open('/produtos/novo');
  await page.getByLabel('Nome do produto').fill('Legging preta');
  await switchTo(page, 'Compasso Praia');
  await page.getByRole('button', { name: 'Sair sem salvar' }).click();
  await expect(page.getByRole('button', { name: /^Loja: Compasso Praia/ })).toBeVisible();
});

test('without a connection the store and its sale stay', async ({ page, shop }) => {
  await shop.signIn();
  await shop.open('/vender');
  await page.getByRole('button', { name: /^Adicionar Bolsa de academia preta/ }).click();
  await shop.isKeptOnDevice();
  // The server goes away only once the sale is kept on the device, so the rest of the test must do
  // without it.
  await shop.api.goAway();
  await switchTo(page, 'Compasso Praia');
  // The explicit limit is part of the check: the user has to hear of the missing connection within
  // five seconds.
  await expect(page.getByText(/^Sem conexão com o servidor/)).toBeVisible({ timeout: 5_000 });
  const sale = page.getByRole('list', { name: 'Itens da venda' });
  await expect(sale.getByText('Bolsa de academia preta')).toBeVisible();
});

test('a switch whose answer is lost is taken back, and the sale stays', async ({ page, shop }) => {
  await shop.signIn();
  await shop.open('/vender');
  await page.getByRole('button', { name: /^Adicionar Bolsa de academia preta/ }).click();
  // Only the answer to the switch is lost. The page can't tell whether the server has switched, so
  // it must get back to the store it came from.
  shop.api.control.play({ on: 'POST /auth/switch-company', kind: 'lose', times: 1 });
  await switchTo(page, 'Compasso Praia');
  await expect(page.getByText(/^Erro inesperado/).first()).toBeVisible();
  // Each store has its own sale, so finding the item after a fresh load shows that the first store
  // is open again.
  await shop.open('/vender');
  const sale = page.getByRole('list', { name: 'Itens da venda' });
  await expect(sale.getByText('Bolsa de academia preta')).toBeVisible();
});

test('a switch that fails says so, wherever it was asked for', async ({ page, shop }) => {
  const refusal = page.getByRole('dialog', { name: /^Erro inesperado no servidor/ });
  // Without a number of times, the fault lasts until stopFaults is called, so it covers both
  // places where a switch is asked for.
  shop.api.control.play({ on: 'POST /auth/switch-company', kind: 'fail' });
  await shop.signIn();
  await shop.open('/clientes');
  await switchTo(page, 'Compasso Praia');
  await expect(refusal).toBeVisible();
  await expect(page.getByRole('button', { name: /^Loja: Compasso Fitness/ })).toBeVisible();

  const { id } = userWithEmail(shop.api.db, 'dona@loja.example') ?? { id: '' };
  // With no last store remembered, the next visit asks which one to open. This has to be changed
  // before signing in again.
  users.change(shop.api.db, id, { lastCompanyId: null });
  await page.context().clearCookies();
  await shop.signIn();
  await shop.open('/inicio');
  await page.getByRole('button', { name: 'Compasso Praia' }).click();
  await expect(refusal).toBeVisible();
  shop.api.control.stopFaults();
  // The same button must work on a second press, with no reload after the refusal.
  await page.getByRole('button', { name: 'Compasso Praia' }).click();
  await expect(page.getByRole('button', { name: /^Loja: Compasso Praia/ })).toBeVisible();
});
