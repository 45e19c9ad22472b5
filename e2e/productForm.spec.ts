/*
 * Drives the product form in a browser, from creating and editing to copying, deleting and moving
 * stock, and compares what the page shows with what the shop's database holds. Existing products
 * are looked up by name in `shop.api.db`, since their ids are needed for the address, and read
 * again afterwards to see what was really stored. Through `shop.api.control` a test delays, spoils
 * or inspects requests, which lets it act while a save is still under way. Each test signs in
 * before it opens a page, because the account decides what the form shows.
 */
import type { Page } from '@playwright/test';
import { media } from '@torvi/local-api/media/media.ts';
import { products } from '@torvi/local-api/products/products.ts';
import { moveStock } from '@torvi/local-api/products/stock.ts';
import { barcodeReader } from './barcodeReader.ts';
import { photo } from './photo.ts';
import { expect, type Shop, test } from './shop.ts';

/**
 * Both products must be in the shop when a test begins. Some checks also rest on their details:
 * the bar has 48 pieces, so an entry of 12 brings it to 60.
 */
const legging = 'Legging cintura alta preta';
const bar = 'Proteína em barra cacau';

/**
 * Reads the database anew on each call, so a result is a snapshot and a test calls again to see
 * later changes. A missing name throws at once, which lets callers destructure the result. If
 * several products share the name, the first one wins.
 */
function productNamed(shop: Shop, name: string) {
  const product = products.all(shop.api.db).find((each) => each.name === name);
  if (!product) throw new Error(`No product is called ${name}`);
  return product;
}

/**
 * Labels are matched whole, because a match by part would let "Código de barras" find the fields
 * of the sizes too, such as "Código de barras de P".
 */
const field = (page: Page, label: string) => page.getByLabel(label, { exact: true });
/**
 * Matches by part of the name on purpose: once the assistant has filled the field, it's called
 * "Nome do produto IA" and must still be found.
 */
const nameField = (page: Page) => page.getByRole('textbox', { name: 'Nome do produto' });
const priceField = (page: Page) => page.getByRole('textbox', { name: 'Preço de venda' });
const saveButton = (page: Page) => page.getByRole('button', { name: 'Salvar alterações' });
const addButton = (page: Page) => page.getByRole('button', { name: 'Adicionar produto' });

test('a new product is saved with its photo, its sizes and what is on the shelf', async ({
  page,
  shop,
}) => {
  await shop.signIn();
  await shop.open('/produtos');
  await page.getByRole('link', { name: 'Novo produto' }).click();
  await expect(addButton(page)).toBeDisabled();
  await nameField(page).fill('Boné de praia');
  await priceField(page).fill('49,90');

  await page.getByRole('button', { name: 'Adicionar foto', exact: true }).click();
  // The photo is handed over as a name, a type and bytes in memory, so no file is needed on disk.
  await page.getByLabel('Escolher foto').setInputFiles(photo);
  await expect(page.getByRole('button', { name: 'Foto 1 (capa)' })).toBeVisible();
  await expect(page.getByRole('button', { name: 'Adicionar nova foto' })).toBeFocused();

  // Three pieces are entered before the product has sizes. They are then assigned to the first size.
  await page.getByRole('tab', { name: 'Estoque' }).click();
  await page.getByRole('switch', { name: 'Gerenciar estoque' }).click();
  await page.getByRole('button', { name: 'Entrada', exact: true }).click();
  await page.getByRole('textbox', { name: 'Quantidade' }).fill('3');
  await page.getByRole('button', { name: 'Aplicar' }).click();
  await page.getByRole('button', { name: 'Adicionar ao produto' }).click();
  await expect(page.getByText('Estoque de 3 un adicionado ao produto')).toBeVisible();

  await page.getByRole('button', { name: 'Adicionar', exact: true }).click();
  await page.getByRole('button', { name: 'Tamanho', exact: true }).click();
  // One entry with a comma makes two sizes. The blank after the comma is dropped, as the names P
  // and M read back from the database show.
  await page.getByLabel('Adicionar valor de Tamanho').fill('P, M');
  await page.keyboard.press('Enter');
  await expect(field(page, 'Estoque de P')).toHaveValue('3');
  await addButton(page).click();

  // The message has to be awaited before the database is read, since the click returns before the
  // product is stored.
  await expect(page.getByText('"Boné de praia" adicionado!')).toBeVisible();
  await expect(page).toHaveURL(/\/produtos$/);
  const saved = productNamed(shop, 'Boné de praia');
  // Prices are whole cents, with the underscore standing where the comma was typed: "49,90"
  // becomes 4990. The product's stock is the sum of its sizes, 3 + 0.
  expect(saved).toMatchObject({ priceCents: 49_90, manageStock: true, stock: 3 });
  expect(saved.variants.map(({ name, stock }) => [name, stock])).toEqual([
    ['P', 3],
    ['M', 0],
  ]);
  // An id alone wouldn't prove that the picture was stored, so the entry it points to is looked up
  // as well.
  expect(saved.mediaIds).toHaveLength(1);
  expect(media.get(shop.api.db, saved.mediaIds[0])).toBeDefined();

  await page.getByRole('button', { name: 'Abrir', exact: true }).click();
  await expect(nameField(page)).toHaveValue('Boné de praia');
  // Loading a saved product must not count as a change, or the button would be enabled here.
  await expect(saveButton(page)).toBeDisabled();
});

test('two people change one product, and both changes stay', async ({ page, shop }) => {
  const { id, variants, costCents } = productNamed(shop, legging);
  await shop.signIn();
  await shop.open(`/produtos/${id}`);
  // Waits until the form has loaded the product. Only then does the request below count as someone
  // else's change, made after the form took its copy.
  await expect(page.getByText('Nenhuma alteração.')).toBeVisible();
  await nameField(page).fill('Legging preta');
  await page.getByRole('switch', { name: 'GG ativa' }).click();

  // The new size goes last. The same list later gives the expected order of the variants.
  const sizes = [...variants.map(({ name }) => name), 'XG'];
  // The second person raises the cost by 10.00, counting a missing cost as 0, and adds the size XG
  // with 7 pieces. Existing variants are named by id alone, which keeps them without restating
  // their values.
  const change = {
    costCents: (costCents ?? 0) + 10_00,
    options: [{ name: 'Tamanho', values: sizes }],
    variants: [
      ...variants.map((variant) => ({ id: variant.id })),
      { name: 'XG', options: { Tamanho: 'XG' }, stock: 7 },
    ],
  };
  // `page.request` shares its cookies with the page, so this goes out in the same session but past
  // the form, which isn't told of it.
  const answer = await page.request.patch(`${shop.api.url}/api/products/${id}`, {
    headers: { 'x-requested-with': 'fetch' },
    data: change,
  });
  expect(answer.status()).toBe(200);

  // While the form is being saved, its fields must ignore input, since the request no longer includes it.
  const goOn = shop.api.control.hold({ on: `PATCH /products/${id}`, times: 1 });
  await saveButton(page).click();
  await nameField(page).focus();
  await page.keyboard.type('!');
  // Lets the held request go on. Had the form accepted the key, the name would now end in "!" and
  // the check below would fail.
  goOn();
  await expect(page.getByText('Alterações salvas')).toBeVisible();
  await expect(nameField(page)).toHaveValue('Legging preta');

  // The name comes from the form and the cost from the other request. If the form sent all its
  // fields, it would put the old cost back.
  const saved = products.get(shop.api.db, id);
  expect(saved).toMatchObject({ name: 'Legging preta', costCents: (costCents ?? 0) + 10_00 });
  // Only GG was switched off in the form. XG must survive as an active size, although it was added
  // after the form had been loaded.
  expect(saved?.variants.map(({ name, isActive }) => [name, isActive])).toEqual(
    sizes.map((name) => [name, name !== 'GG']),
  );
  expect(saved?.variants.at(-1)?.stock).toBe(7);

  // The next request must not contain the variants, since they haven't changed.
  await nameField(page).fill('Legging');
  await saveButton(page).click();
  // Polls the database, because the click doesn't wait for the save. Once the new name is there,
  // the request is sure to be among those received.
  await expect.poll(() => products.get(shop.api.db, id)?.name).toBe('Legging');
  const sent = shop.api.control.receivedBy(`PATCH /products/${id}`);
  expect(sent.at(-1)?.body).not.toHaveProperty('variants');
});

test('scanned codes take the place of old ones, each in its own field', async ({ page, shop }) => {
  const { id, variants } = productNamed(shop, legging);
  await shop.signIn();
  await shop.open(`/produtos/${id}`);
  const ofSize = (size: string) => field(page, `Código de barras de ${size}`);
  const sizes = variants.slice(0, 3).map(({ name }) => name);
  // Gives each size a code of its own with 13 digits: index 2 makes 7891000000002. A scan that
  // lands in the wrong field therefore shows up below.
  const codes = sizes.map((_size, index) => `789100000000${index}`);
  // Focus is set just once. After a scan the form itself must move on to the next size, or the
  // second code would end up in the first field.
  await ofSize(sizes[0] ?? '').focus();
  // The inner await prepares a reader for the code and the outer one waits for its scan. Scans
  // must run one by one, since each types into the field that the last one left focused.
  for (const code of codes) await (await barcodeReader(page, code, 2))();
  for (const [index, size] of sizes.entries()) {
    await expect(ofSize(size)).toHaveValue(codes[index] ?? '');
  }

  // The product's own code is apart from those of its sizes. As the whole value is compared, a
  // scan appended to an old code would fail.
  await field(page, 'Código de barras').focus();
  await (await barcodeReader(page, '7891234567895', 2))();
  await expect(field(page, 'Código de barras')).toHaveValue('7891234567895');
  await expect(saveButton(page)).toBeVisible();
});

test('nobody leaves unsaved work by accident', async ({ page, shop }) => {
  const { id } = productNamed(shop, bar);
  await shop.signIn();
  // Starts from a search, so that the last step can check that going back leads to the same
  // search.
  await shop.open('/produtos?q=em+barra');
  await page.getByRole('link', { name: bar }).click();
  await nameField(page).fill('Barra');
  await page.getByRole('tab', { name: 'Estoque' }).click();
  // A change of tab is written to the address but isn't leaving: no question comes up and the
  // typed name still waits to be saved.
  await expect(page).toHaveURL(/aba=estoque$/);
  await expect(saveButton(page)).toBeEnabled();

  const question = page.getByRole('alertdialog', { name: 'Sair sem salvar?' });
  // Going back leads out of the form even after the change of tab, so the question appears at
  // once.
  await page.goBack();
  await question.getByRole('button', { name: 'Continuar editando' }).click();
  await expect(question).toHaveCount(0);
  await page.getByRole('tab', { name: 'Cadastro' }).click();
  await expect(nameField(page)).toHaveValue('Barra');

  await page.getByRole('button', { name: 'Mais opções' }).click();
  // Copying with unsaved work asks too. Cancelling must leave the typed name alone.
  await page.getByRole('menuitem', { name: 'Duplicar' }).click();
  await page.getByRole('button', { name: 'Cancelar' }).click();
  await expect(nameField(page)).toHaveValue('Barra');

  await page.getByRole('link', { name: 'Clientes' }).click();
  await question.getByRole('button', { name: 'Sair sem salvar' }).click();
  await expect(page).toHaveURL(/\/clientes$/);
  // Whoever confirms leaves without saving, so the database still has the old name.
  expect(products.get(shop.api.db, id)?.name).toBe(bar);

  // Returns from the customers to the form and types again, this time to leave by the browser's
  // back button instead of a link.
  await page.goBack();
  await nameField(page).fill('Barra');
  await page.goBack();
  await question.getByRole('button', { name: 'Sair sem salvar' }).click();
  await expect(page).toHaveURL(/\/produtos\?q=em\+barra/);
  expect(products.get(shop.api.db, id)?.name).toBe(bar);
});

test('a product is copied and deleted from its form, and comes back', async ({ page, shop }) => {
  const { id } = productNamed(shop, bar);
  await shop.signIn();
  await shop.open(`/produtos/${id}`);
  await page.getByRole('button', { name: 'Mais opções' }).click();
  await page.getByRole('menuitem', { name: 'Duplicar' }).click();
  await expect(page.getByText('Cópia criada. Ajuste o que precisar.')).toBeVisible();
  // The form now shows the copy, so the deletion below hits the copy and not the original.
  await expect(nameField(page)).toHaveValue(`${bar} (cópia)`);

  // Leaves a change unsaved on purpose. Deleting must not bring up the question about leaving,
  // which nothing here would answer.
  await nameField(page).fill('Não importa mais');
  await page.getByRole('button', { name: 'Mais opções' }).click();
  await page.getByRole('menuitem', { name: 'Excluir produto' }).click();
  // The menu item only opens a confirmation. This button has the same name but another role, and
  // it's the one that deletes.
  await page.getByRole('button', { name: 'Excluir produto' }).click();
  await expect(page).toHaveURL(/\/produtos$/);
  await page.getByRole('button', { name: 'Desfazer' }).click();
  await expect(page.getByText('Produto restaurado')).toBeVisible();
});

test('who may only look sees no costs and changes nothing', async ({ page, shop }) => {
  const { id } = productNamed(shop, legging);
  await shop.signIn('vendas@loja.example');
  await shop.open(`/produtos/${id}`);
  // Must come before the checks for absence: a count of 0 also holds on a page that is still
  // empty, so they would pass without proving a thing.
  await expect(page.getByText('Somente visualização')).toBeVisible();
  await expect(nameField(page)).toBeDisabled();
  await expect(field(page, 'Código de barras')).toBeDisabled();
  await expect(page.getByText(/Custo médio|Formação de preço/)).toHaveCount(0);
  await expect(
    page.getByRole('button', { name: /IA|foto|câmera|Mais opções|Salvar|Gerar SKUs/ }),
  ).toHaveCount(0);

  await page.getByRole('tab', { name: 'Estoque' }).click();
  await expect(page.getByRole('switch', { name: 'Gerenciar estoque' })).toBeDisabled();
  await expect(page.getByRole('button', { name: /^(Entrada|Movimentar)/ })).toHaveCount(0);
  // Opening the address directly must be refused as well, not just the way through the buttons.
  await shop.open('/produtos/novo');
  await expect(page.getByText('Acesso restrito')).toBeVisible();
});

test('stock is moved and warned of from its tab, without touching what is typed', async ({
  page,
  shop,
}) => {
  const { id } = productNamed(shop, bar);
  await shop.signIn();
  await shop.open(`/produtos/${id}`);
  // This name stays unsaved while the stock dialogs below save on their own.
  await nameField(page).fill('Barra de cacau');
  await page.getByRole('tab', { name: 'Estoque' }).click();
  await page.getByRole('button', { name: /^Estoque mínimo: / }).click();
  // A minimum of 50 is above the 48 pieces in stock, which brings up the warning of low stock.
  await page.getByRole('textbox', { name: 'Estoque mínimo' }).fill('50');
  // Needs the exact name, since "Salvar alterações" is on the page too.
  await page.getByRole('button', { name: 'Salvar', exact: true }).click();
  await expect(page.getByText('Estoque mínimo atualizado')).toBeVisible();
  await expect(page.getByText('Estoque baixo', { exact: true })).toBeVisible();

  await page.getByRole('button', { name: 'Entrada', exact: true }).click();
  await page.getByRole('textbox', { name: 'Quantidade' }).fill('12');
  await page.getByLabel('Custo unitário (opcional)').fill('9,00');
  await page.getByRole('button', { name: 'Registrar entrada' }).click();
  await expect(page.getByText('Entrada registrada · saldo atual 60 un')).toBeVisible();
  // Read only now, because the entry with its unit cost of 9,00 has changed the product's cost.
  const { costCents } = productNamed(shop, bar);

  // Saving the form must not overwrite the cost that the stock entry has changed.
  await saveButton(page).click();
  await expect(page.getByText('Alterações salvas')).toBeVisible();
  const saved = products.get(shop.api.db, id);
  expect(saved).toMatchObject({ name: 'Barra de cacau', stock: 60, minStock: 50, costCents });

  // A stock movement on another device doesn't count as an unsaved change.
  moveStock({ db: shop.api.db }, { type: 'exit', productId: id, quantity: -10 });
  // The form learns of the movement by the reload: 60 - 10 leaves 50 pieces. Waiting for that
  // number also makes sure that the page has loaded before the save button is found missing.
  await page.reload();
  await expect(page.getByText('50', { exact: true })).toBeVisible();
  await expect(saveButton(page)).toHaveCount(0);
});

test.describe('on a phone', () => {
  test.use({ viewport: { width: 360, height: 740 }, hasTouch: true, isMobile: true });

  test('a refused product stays typed, and the field at fault is shown', async ({ page, shop }) => {
    // The code belongs to an existing product, so a new one that uses it is refused.
    const { code } = productNamed(shop, bar);
    await shop.signIn();
    await shop.open('/produtos/novo');
    await nameField(page).fill('Barra nova');
    await priceField(page).fill('9,90');
    await page.getByRole('button', { name: /^Opcionais/ }).click();
    await field(page, 'Código (SKU)').fill(code ?? '');
    // Closes the section again. The refusal then has to open it by itself, or the field couldn't
    // take the focus.
    await page.getByRole('button', { name: /^Opcionais/ }).click();
    await addButton(page).click();

    await expect(field(page, 'Código (SKU)')).toBeFocused();
    await expect(field(page, 'Código (SKU)')).toBeInViewport();
    await expect(page.getByRole('alert').filter({ hasText: `já é de “${bar}”` })).toBeVisible();
    // The message may stand in one place only, not both at the field and in a general notice.
    await expect(page.getByText(`já é de “${bar}”`)).toHaveCount(1);
    await expect(nameField(page)).toHaveValue('Barra nova');

    await field(page, 'Código (SKU)').fill('');
    await addButton(page).click();
    await expect(page.getByText('"Barra nova" adicionado!')).toBeVisible();
  });

  test('the values of an option are typed clear of the save button, however many they are', async ({
    page,
    shop,
  }) => {
    await shop.signIn();
    await shop.open('/produtos/novo');
    // The two texts end differently: after the last comma of the sizes the field is empty, while
    // "Terracota" is still being typed when the positions are measured.
    for (const { option, typed } of [
      { option: 'Tamanho', typed: 'PP,P,M,G,GG,' },
      { option: 'Cor', typed: 'Preto,Azul-marinho,Branco,Verde-musgo,Terracota' },
    ]) {
      await page.getByRole('button', { name: 'Adicionar', exact: true }).click();
      await page.getByRole('dialog').getByText(option, { exact: true }).click();
      const values = page.getByRole('textbox', { name: `Adicionar valor de ${option}` });
      // The keyboard types into whatever has the focus, so the field must have it first.
      await expect(values).toBeFocused();
      await page.keyboard.type(typed);
      // Without a box the limit is 0, which a field within the screen can't get below, so a
      // missing button fails the test instead of passing it.
      const saveTop = (await addButton(page).boundingBox())?.y ?? 0;
      await expect
        .poll(async () => {
          // Top plus height is the lower edge of the field. It's measured repeatedly, because the
          // layout may still be moving after the last key.
          const box = await values.boundingBox();
          return box && box.y + box.height;
        })
        .toBeLessThan(saveTop);
    }
  });

  // Each entry becomes a test of its own. `as const` keeps the kinds as literal types instead of
  // plain strings.
  for (const { repeated, kind } of [
    { repeated: 'by the app', kind: 'lose' },
    { repeated: 'by the browser', kind: 'disconnect-after' },
  ] as const) {
    test(`a product whose answer got lost, sent again ${repeated}, comes once`, async ({
      page,
      shop,
    }) => {
      await shop.signIn();
      await shop.open('/produtos/novo');
      await nameField(page).fill('Barra nova');
      await priceField(page).fill('9,90');
      // Must be set before the click. It applies to one request only, so the second attempt gets
      // its answer.
      shop.api.control.play({ on: 'POST /products', kind, status: 502, times: 1 });
      await addButton(page).click();
      await expect(page.getByText('"Barra nova" adicionado!')).toBeVisible();
      // Filters instead of looking for the first match, because a second product with the same
      // name is exactly what must not exist.
      const added = products.all(shop.api.db).filter(({ name }) => name === 'Barra nova');
      expect(added).toHaveLength(1);
    });
  }
});

test('the assistant fills in the form, marks what it wrote and gives a description back', async ({
  page,
  shop,
}) => {
  await shop.signIn();
  await shop.open('/produtos/novo');
  await field(page, 'Descrição').fill('Feita à mão');
  await page.getByRole('button', { name: 'Criar com IA' }).click();
  await page.getByLabel('Descreva o produto').fill('legging verde');
  await page.getByRole('button', { name: 'Gerar cadastro' }).click();
  await expect(page.getByText('Gerado com IA: revise.')).toBeVisible();
  await expect(nameField(page)).toHaveAccessibleName('Nome do produto IA');
  await expect(page.getByText('Grade · 4 combinações')).toBeVisible();

  // Matches by part of the name, so a mark added to the label, as on the name field, doesn't hide
  // it.
  const description = page.getByRole('textbox', { name: 'Descrição' });
  // Replaces the generated text by hand. The form must keep that text and offer it back, and
  // undoing must then return what was typed here.
  await description.fill('Feita à mão');
  await page.getByRole('button', { name: 'Experimente a descrição gerada com IA' }).click();
  await expect(description).toHaveValue(/^Legging confortável/);
  await page.getByRole('button', { name: 'Desfazer' }).click();
  await expect(description).toHaveValue('Feita à mão');
});

test('a supplier is found by name, taken off again, or registered on the spot', async ({
  page,
  shop,
}) => {
  await shop.signIn();
  await shop.open('/produtos/novo');
  const supplier = page.getByRole('combobox', { name: 'Fornecedor' });
  const search = page.getByRole('searchbox', { name: 'Buscar fornecedor' });
  await supplier.click();
  // Part of the name in small letters is enough to find the supplier.
  await search.fill('nutri');
  await page.getByRole('button', { name: /^Nutri do Vale/ }).click();
  await expect(supplier).toHaveText('Nutri do Vale');
  await page.getByRole('button', { name: 'Tirar o fornecedor' }).click();
  await expect(supplier).toHaveText('Sem fornecedor');

  await supplier.click();
  await search.fill('Ateliê da Rua');
  // A name that isn't known yet can be registered from the search itself, and the new supplier is
  // chosen right away.
  await page.getByRole('button', { name: 'Cadastrar "Ateliê da Rua"' }).click();
  await expect(page.getByText('"Ateliê da Rua" cadastrado')).toBeVisible();
  await expect(supplier).toHaveText('Ateliê da Rua');
});
