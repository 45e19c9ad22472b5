import { stores } from '@torvi/local-api/stores/stores.ts';
import { expectAccessible, screens } from './accessibility.ts';
import { expect, type Shop, test } from './shop.ts';

/** Removes the logos, so that the settings show an open task. */
function takeLogosAway({ api: { db } }: Shop) {
  for (const { id } of stores.all(db)) stores.change(db, id, { logoUrl: null });
}

test('changed settings are kept or given up, never lost on the way', async ({ page, shop }) => {
  await shop.signIn();
  await shop.open('/configuracoes/geral');
  const zone = page.getByLabel('Fuso horário');
  const save = page.getByRole('button', { name: 'Salvar alterações' });
  await expect(zone).toHaveValue('America/Sao_Paulo');
  await expect(save).toHaveCount(0);

  await zone.selectOption('America/Manaus');
  const question = page.getByRole('alertdialog', { name: 'Sair sem salvar?' });
  await page.getByRole('button', { name: 'Voltar' }).click();
  await question.getByRole('button', { name: 'Continuar editando' }).click();
  await page.getByRole('button', { name: 'Descartar' }).click();
  await expect(zone).toHaveValue('America/Sao_Paulo');
  await expect(save).toHaveCount(0);

  const hidesValues = page.getByRole('switch', { name: 'Ocultar valores por padrão' });
  await hidesValues.press('Space');
  await save.press('Enter');
  await expect(page.getByText('Alterações salvas!')).toBeVisible();
  await expect(save).toHaveCount(0);
  await expect(hidesValues).toBeFocused();
  await page.reload();
  await expect(hidesValues).toBeChecked();
  await page.getByRole('link', { name: 'Pedidos' }).first().click();
  await expect(page).toHaveURL(/pedidos/);
});

test('on a slow PC, the focus is back on the switch after each save by keyboard', async ({
  page,
  shop,
}) => {
  await shop.signIn();
  await shop.open('/configuracoes/geral');
  const hidesValues = page.getByRole('switch', { name: 'Ocultar valores por padrão' });
  const save = page.getByRole('button', { name: 'Salvar alterações' });
  await hidesValues.waitFor();
  const processor = await page.context().newCDPSession(page);
  await processor.send('Emulation.setCPUThrottlingRate', { rate: 12 });
  for (let saves = 0; saves < 8; saves++) {
    await hidesValues.press('Space');
    await save.press('Enter');
    await expect(save).toHaveCount(0);
    await expect(hidesValues).toBeFocused({ timeout: 5_000 });
  }
});

test('whoever wants to leave while settings are saved goes on once they are', async ({
  page,
  shop,
}) => {
  await shop.signIn();
  await shop.open('/clientes');
  await page.getByRole('link', { name: 'Configurações' }).click();
  await page.getByRole('link', { name: /^Geral/ }).click();
  const question = page.getByRole('alertdialog', { name: 'Sair sem salvar?' });
  const save = page.getByRole('button', { name: 'Salvar alterações' });
  const ways = [
    { leave: () => page.goBack(), to: /\/configuracoes$/ },
    { leave: () => page.getByRole('link', { name: 'Clientes' }).click(), to: /\/clientes$/ },
  ];
  for (const { leave, to } of ways) {
    await page.getByRole('switch', { name: 'Ocultar valores por padrão' }).press('Space');
    const letGo = shop.api.control.hold({ on: 'PATCH /company/settings/general', times: 1 });
    await save.click();
    await leave();
    await expect(question).toBeVisible();
    letGo();
    await expect(page).toHaveURL(to);
    await expect(question).toHaveCount(0);
    await page.goForward();
  }
});

test('who may not change settings sees them, and has the theme', async ({ page, shop }) => {
  await shop.signIn('vendas@loja.example');
  await shop.open('/configuracoes/geral');
  await expect(page.getByRole('note')).toContainText('Você pode ver estas configurações');
  await expect(page.getByLabel('Moeda')).toBeDisabled();
  await page.getByRole('radio', { name: 'Escuro' }).click();
  await expect(page.locator('html')).toHaveAttribute('data-theme', 'dark');
  await expect(page.getByRole('button', { name: 'Salvar alterações' })).toHaveCount(0);
});

test('a setting is found by what people call it', async ({ page, shop }) => {
  takeLogosAway(shop);
  await shop.signIn();
  await shop.open('/configuracoes');
  await expect(page.getByRole('link', { name: 'Coloque a logo da loja' })).toBeVisible();
  await expectAccessible(page, 'settings');
  await page.getByRole('button', { name: 'Pix' }).click();
  const results = page.getByRole('region', { name: 'Resultados da busca' });
  await expect(results.getByRole('link')).toHaveCount(2);
  await expect(page).toHaveURL(/\?q=Pix$/);
  await expectAccessible(page, 'search in the settings');

  const search = page.getByRole('searchbox', { name: 'Buscar configuração' });
  await search.fill('abacaxi');
  await page.getByRole('button', { name: 'Ver todas as configurações' }).click();
  await expect(page).toHaveURL(/configuracoes$/);
  await expect(search).toHaveValue('');
  await search.fill('moeda');
  await search.press('Enter');
  await expect(page).toHaveURL(/configuracoes\/geral$/);
  await page.goBack();
  await expect(search).toHaveValue('moeda');
});

test('the settings show nobody what they may not open', async ({ page, shop }) => {
  takeLogosAway(shop);
  await shop.signIn('vendas@loja.example');
  await shop.open('/configuracoes/nao-existe');
  await expect(page.getByRole('link', { name: /^Recibo e impressão/ })).toBeVisible();
  await expect(page.getByRole('link', { name: 'Coloque a logo da loja' })).toHaveCount(0);
  await expect(page.getByRole('link', { name: /^Integrações/ })).toHaveCount(0);
});

test('prices are suggested for products as the shop has set', async ({ page, shop }) => {
  await shop.signIn();
  await shop.open('/configuracoes/precos');
  const save = page.getByRole('button', { name: 'Salvar alterações' });
  await page.getByLabel('Impostos').fill('30');
  await page.getByLabel('Margem alvo').fill('70');
  await expect(save).toBeDisabled();
  await expect(page.getByRole('alert')).toContainText('somam 100% do preço');
  await expectAccessible(page, 'price settings without room for a price');

  await page.getByLabel('Margem alvo').fill('20');
  await page.getByRole('radio', { name: 'Terminar em ,99' }).click();
  const calculator = page.getByRole('complementary', { name: 'Calculadora de preço' });
  await expect(calculator).toContainText('Preço sugeridoR$ 80,99');
  await save.click();
  await expect(page.getByText('Alterações salvas!')).toBeVisible();

  await shop.open('/produtos/novo');
  await page.getByLabel('Custo médio').fill('40,00');
  await page.getByRole('button', { name: 'Usar preço sugerido' }).click();
  await expect(page.getByRole('textbox', { name: 'Preço de venda' })).toHaveValue('80,99');
});

test('links to a section of a page leave its title in view', async ({ page, shop }) => {
  await shop.signUp();
  const expectInView = async (title: string) => {
    const heading = page.getByRole('heading', { name: title, exact: true });
    await heading.waitFor();
    // Waits for the end of smooth scrolling.
    await page.waitForTimeout(1_500);
    const isCovered = await heading.evaluate((element) => {
      const { x, y } = element.getBoundingClientRect();
      return !element.contains(document.elementFromPoint(x + 5, y + 5));
    });
    expect(isCovered, title).toBe(false);
  };
  await page.setViewportSize(screens.phone);
  await shop.open('/inicio');
  await page.getByRole('link', { name: /^Receba por Pix ou online/ }).click();
  await expectInView('Pix');
  await shop.open('/configuracoes');
  await page.getByRole('searchbox', { name: 'Buscar configuração' }).fill('regras de frete');
  await page.getByRole('link', { name: /^Regras de frete/ }).click();
  await expectInView('Regras de frete por região');
  await page.setViewportSize(screens.desktop);
  await shop.open('/inicio');
  await page.getByRole('button', { name: /Bia Souza/ }).click();
  await page.getByRole('menuitem', { name: 'Usar no celular' }).click();
  await expectInView('Instalar no celular');
});
