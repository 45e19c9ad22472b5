/*
 * Drives the stock tab and the movement history in a browser against a local API, whose database
 * the tests read directly and whose answers they can lose or hold back. A product is looked up by
 * name to get its id for paths and fault rules, and looked up again to check the balance on the
 * server. The entry tests go through one dialog, opened by a shared helper that leaves the focus
 * in the quantity. Expected balances count up from 48, so the tests that book entries through the
 * dialog each need a shop in its starting state.
 */
import type { Page } from '@playwright/test';
import { products } from '@torvi/local-api/products/products.ts';
import { expect, type Shop, test } from './shop.ts';

const bar = 'Proteína em barra cacau';

/**
 * Reads the database on each call, so calling it again after a booking gives the new stock. A
 * missing product throws with the name that was sought, instead of failing later on an undefined
 * id.
 */
function productNamed(shop: Shop, name: string) {
  const product = products.all(shop.api.db).find((each) => each.name === name);
  if (!product) throw new Error(`No product is called ${name}`);
  return product;
}

/**
 * Locators are resolved when they are used, so one call fits whichever entry dialog is open at
 * that moment.
 */
const sheet = (page: Page) => page.getByRole('dialog', { name: 'Entrada de estoque' });

/** Opens the dialog for a stock entry from the product's row. */
async function startEntry(page: Page, name: string) {
  await page.getByRole('row', { name }).hover();
  await page.getByRole('button', { name: `Entrada de ${name}` }).click();
  // Callers type with the bare keyboard right after this. Without the wait for focus, the first
  // digits could go elsewhere.
  await expect(sheet(page).getByRole('textbox', { name: 'Quantidade' })).toBeFocused();
}

test('goods that arrive are entered from the stock tab, and the history tells of them', async ({
  page,
  shop,
}) => {
  await shop.signIn();
  await shop.open('/produtos?aba=estoque');
  // Typed without the accent and in lower case, yet it has to find "Proteína em barra cacau".
  await page.getByRole('searchbox', { name: 'Buscar no estoque' }).fill('proteina em barra');
  await expect(page.getByText('1 item · cada variação aparece separada')).toBeVisible();

  await startEntry(page, bar);
  const quantity = sheet(page).getByRole('textbox', { name: 'Quantidade' });
  await expect(quantity).toBeFocused();
  await page.keyboard.type('12');
  // The preview appears before anything is sent: 48 in stock plus the 12 typed gives 60.
  await expect(sheet(page).getByText('48 un → 60 un')).toBeVisible();
  await sheet(page).getByLabel('Custo unitário (opcional)').fill('6,10');
  await sheet(page).getByRole('button', { name: 'Compra de fornecedor' }).click();
  await sheet(page).getByRole('button', { name: 'Registrar entrada' }).click();
  await expect(page.getByText('Entrada registrada · saldo atual 60 un')).toBeVisible();
  await expect(page.getByRole('row', { name: bar })).toContainText('60 un');

  await page.getByRole('button', { name: `Mais ações de ${bar}` }).click();
  await page.getByRole('menuitem', { name: 'Histórico de movimentações' }).click();
  // Takes the first item under today's heading, so the history must list the newest movement on
  // top.
  const today = page.getByRole('region', { name: 'Hoje' }).getByRole('listitem').first();
  await expect(today).toContainText('Entrada manual');
  await expect(today).toContainText('“Compra de fornecedor”');
  await expect(today).toContainText('Custo R$ 6,10/un');
  await expect(today).toContainText('+12 Saldo 60');
});

test('an entry whose answer gets lost is told as booked, and the same again is another one', async ({
  page,
  shop,
}) => {
  const { id } = productNamed(shop, bar);
  await shop.signIn();
  await shop.open('/produtos?aba=estoque&q=barra');
  // The rule affects one request only: the first entry loses its answer, the second gets it.
  shop.api.control.play({ on: `POST /products/${id}/stock-movements`, kind: 'lose', times: 1 });
  // Both rounds enter the same 12 units: 48 + 12 = 60, then 60 + 12 = 72. If the first were booked
  // twice, round one would already show 72; if the second were taken for a repeat of the first,
  // the balance would stay at 60.
  for (const balance of [60, 72]) {
    await startEntry(page, bar);
    await page.keyboard.type('12');
    await sheet(page).getByRole('button', { name: 'Registrar entrada' }).click();
    await expect(page.getByText(`Entrada registrada · saldo atual ${balance} un`)).toBeVisible();
    await expect(sheet(page)).toHaveCount(0);
    // Compares the stock in the database too, so the message on the page can't be right by itself.
    expect(productNamed(shop, bar).stock).toBe(balance);
  }
});

test('a slow answer does not close what was opened after it', async ({ page, shop }) => {
  const { id } = productNamed(shop, bar);
  await shop.signIn();
  await shop.open('/produtos?aba=estoque&q=barra');
  // Answers to this request are held until goOn is called, which leaves time to close the dialog
  // and open another one.
  const goOn = shop.api.control.hold({ on: `POST /products/${id}/stock-movements` });
  await startEntry(page, bar);
  // No quantity is typed here, so the dialog's own default of 1 is booked: 48 becomes 49.
  await sheet(page).getByRole('button', { name: 'Registrar entrada' }).click();
  await page.keyboard.press('Escape');
  await expect(sheet(page)).toHaveCount(0);
  await startEntry(page, bar);
  goOn();
  await expect(page.getByText('Entrada registrada · saldo atual 49 un')).toBeVisible();
  // The second dialog must survive the late answer to the first and also take up its balance, now
  // counting from 49 to 50.
  await expect(sheet(page).getByText('49 un → 50 un')).toBeVisible();
});

test.describe('on a phone', () => {
  test.use({ viewport: { width: 360, height: 740 }, hasTouch: true, isMobile: true });

  test('a damaged piece leaves the stock of its own variant as a loss', async ({ page, shop }) => {
    const { id, variants } = productNamed(shop, 'Legging cintura alta preta');
    await shop.signIn('gerente@loja.example');
    await shop.open(`/produtos/${id}/movimentacoes`);
    await page.getByRole('button', { name: 'Nova movimentação' }).click();
    await page.getByRole('menuitem', { name: 'Saída' }).click();
    const register = page.getByRole('button', { name: 'Registrar saída' });
    // Pressed before a variant is chosen, to bring up the refusal. On this small screen the
    // message must also be scrolled into view, not merely exist.
    await register.click();
    await expect(page.getByText('Escolha a variação.')).toBeInViewport();

    // The space after GG in the pattern ties the match to the whole size, followed by further text
    // in the radio's name.
    await page.getByRole('radio', { name: /^GG / }).click();
    await page.getByRole('button', { name: 'Perda ou avaria' }).click();
    await register.click();
    await expect(page.getByText(/^Perda registrada · saldo atual/)).toBeVisible();
    const entry = page.getByRole('listitem').filter({ hasText: 'Perda ou avaria' });
    await expect(entry).toContainText('GG');

    await page.getByRole('tab', { name: 'GG', exact: true }).click();
    // If the variant were missing, the id would be undefined and the address check below would
    // fail.
    const { id: variantId } = variants.find(({ name }) => name === 'GG') ?? {};
    await expect(page).toHaveURL(new RegExp(`variacao=${variantId}$`));
    await expect(page.getByText('Variação GG')).toBeVisible();
  });
});

test('a link to what runs out opens the stock narrowed down, and chips widen it again', async ({
  page,
  shop,
}) => {
  await shop.signIn();
  // The search text matches no product, so the list is empty and offers to clear the filters.
  await shop.open('/produtos?aba=estoque&situacao=low&ordenar=value_desc&q=nada+disso');
  await expect(page.getByText('Nenhum item em "Estoque baixo".')).toBeVisible();
  await page.getByRole('button', { name: 'Limpar filtros' }).click();
  // Clearing drops the search and the situation but keeps the sort order, which has a chip of its
  // own to remove it.
  await expect(page).toHaveURL(/\/produtos\?aba=estoque&ordenar=value_desc$/);
  await expect(page.getByRole('searchbox', { name: 'Buscar no estoque' })).toHaveValue('');
  await page.getByRole('button', { name: 'Remover filtro Maior valor em estoque' }).click();
  await expect(page).toHaveURL(/\/produtos\?aba=estoque$/);
});

test('stock that nobody counted is counted from one press on', async ({ page, shop }) => {
  await shop.signIn();
  await shop.open('/produtos?aba=estoque&q=costura');
  await page.getByRole('button', { name: 'Mais ações de Serviço de costura' }).click();
  // A list of texts checks number and order as well, so the menu must hold just these two actions
  // while stock isn't counted.
  await expect(page.getByRole('menuitem')).toHaveText([
    'Ativar controle de estoque',
    'Editar produto',
  ]);
  await page.getByRole('menuitem', { name: 'Ativar controle de estoque' }).click();
  await expect(page.getByText(/^Controle de estoque ativado/)).toBeVisible();
  await expect(page.getByRole('row', { name: 'Serviço de costura' })).toContainText('0 un');
});

test('costs stay hidden in privacy mode, and from members who may not see them', async ({
  page,
  shop,
}) => {
  const { id } = productNamed(shop, bar);
  await shop.signIn();
  // Requests of the page share its cookies, so this is booked as the signed-in owner and has to
  // come after signing in. The cost is in cents: 610 is R$ 6,10.
  await page.request.post(`${shop.api.url}/api/products/${id}/stock-movements`, {
    headers: { 'x-requested-with': 'fetch' },
    data: { type: 'entry', quantity: 5, unitCostCents: 6_10 },
  });
  // Runs before the page's own scripts on each later load, so the setting is already there when
  // the history opens.
  await page.addInitScript(() =>
    localStorage.setItem('tv.privacy', '{"state":{"hidden":true},"version":0}'),
  );
  await shop.open(`/produtos/${id}/movimentacoes`);
  await expect(page.getByText('Custo R$ ••••/un').first()).toBeVisible();
  // A count of zero also holds on a page that is still loading, so the masked cost is awaited
  // first.
  await expect(page.getByText(/^Custo R\$ \d/)).toHaveCount(0);

  await shop.signIn('vendas@loja.example');
  await shop.open(`/produtos/${id}/movimentacoes`);
  await expect(page.getByText('Entrada manual')).toBeVisible();
  // This member gets no cost line at all, not even a masked one. The entry is awaited first, to
  // prove that the history has loaded.
  await expect(page.getByText(/^Custo/)).toHaveCount(0);
  await expect(page.getByRole('button', { name: 'Nova movimentação' })).toHaveCount(0);
});
