// @vitest-environment happy-dom
import { QueryClient, QueryClientProvider } from '@tanstack/react-query';
import { cleanup, render, screen, waitFor } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import type { ComponentProps } from 'react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { LinkToCatalogDialog } from './LinkToCatalogDialog.tsx';
import { sampleProduct } from './testing.ts';

// Grants each permission, so these tests cover the dialog for users who may do everything.
vi.mock('#core/session/usePermission.ts', () => ({ usePermission: () => true }));

const shirt = sampleProduct('Camisa', { Cor: ['Azul', 'Preto'], Tamanho: ['P', 'M'] });
const belt = sampleProduct('Cinto', {}, { barcode: '7890001230017' });
/**
 * The 4 in its name is also one of its sizes, which the test about numbers in names needs.
 */
const kit = sampleProduct('Kit 4 cuecas', { Tamanho: ['4', '6'] }, { id: 'kit' });

const message = 'O código 7890001230017 já é de “Cinto”';
/**
 * Answer to a barcode that is already taken. The message is repeated under the field it concerns.
 */
const takenBarcode = {
  error: { code: 'VALIDATION_ERROR', message, details: { fields: { barcode: message } } },
};

beforeEach(() => {
  // Stands in for the server: a POST registers something, a path that ends in the id of a product
  // returns that product, and other requests get the list.
  vi.stubGlobal('fetch', async (address: string, { method, body }: RequestInit = {}) => {
    // The base only makes relative addresses parseable.
    const { pathname } = new URL(address, 'http://shop');
    if (method === 'POST') {
      const sent = JSON.parse(String(body));
      // Refuses the barcode of the belt. Otherwise the sent fields are laid over a sample product,
      // so the tests can see in the result what the dialog has sent.
      return sent.barcode === belt.barcode
        ? Response.json(takenBarcode, { status: 400 })
        : Response.json({ ...sampleProduct('new', {}), ...sent });
    }
    const found = [shirt, belt, kit].find(({ id }) => pathname.endsWith(`/products/${id}`));
    if (found) return Response.json(found);
    // The list ignores search terms and returns all three products, each with the summary of its
    // variants added.
    const items = [shirt, belt, kit].map((product) => ({
      ...product,
      hasVariants: product.variants.length > 0,
      variantsCount: product.variants.length,
    }));
    return Response.json({ items, page: 1, pageSize: 30, total: items.length });
  });
});
afterEach(() => {
  // Unmounts while the stub is still in place, so that a mounted dialog can't reach the real
  // fetch.
  cleanup();
  vi.unstubAllGlobals();
});

/**
 * Renders the dialog with the given props and returns the spies. `open` stays true whatever the
 * dialog asks for, so the tests check the calls to `onOpenChange`.
 */
function open(line: Partial<ComponentProps<typeof LinkToCatalogDialog>>) {
  const onLinked = vi.fn();
  const onOpenChange = vi.fn();
  render(
    <QueryClientProvider client={new QueryClient()}>
      <LinkToCatalogDialog open onOpenChange={onOpenChange} onLinked={onLinked} {...line} />
    </QueryClientProvider>,
  );
  return { onLinked, onOpenChange };
}

/**
 * Waits for the button, because the products arrive asynchronously.
 */
const press = async (name: string | RegExp) =>
  userEvent.click(await screen.findByRole('button', { name }));

test('a product without variants is linked at once', async () => {
  const { onLinked, onOpenChange } = open({
    article: { description: 'CINTO COURO', barcode: null, unit: 'un' },
  });
  await press(/Cinto/);
  // Comparing the whole list of calls also proves that there was exactly one.
  expect(onLinked.mock.calls).toMatchObject([
    [{ productId: belt.id, productHasVariants: false, variantId: null }],
  ]);
  expect(onOpenChange).toHaveBeenLastCalledWith(false);
});

test('another product asks for its variant, which the invoice may name', async () => {
  const { onLinked, onOpenChange } = open({
    article: { description: 'CAMISA AZUL M', barcode: null, unit: 'un' },
    productId: shirt.id,
    variantId: shirt.variants[0]?.id ?? null,
  });
  await press(/Camisa/);
  // The description names both AZUL and M, which leads to this suggestion. Choosing the product
  // alone must not close the dialog yet.
  expect(await screen.findByText(/deve ser Azul \/ M\. Confira/)).toBeTruthy();
  expect(onOpenChange).not.toHaveBeenCalled();
  await press('Usar Azul / M');
  expect(onLinked.mock.calls).toMatchObject([
    [{ productName: 'Camisa', productHasVariants: true, variantName: 'Azul / M' }],
  ]);
  expect(onOpenChange).toHaveBeenLastCalledWith(false);
});

test('pieces of several sizes are linked to their product, and spread later', async () => {
  const { onLinked } = open({
    article: { description: 'CAMISA', note: 'P/1 M/2', barcode: null, unit: 'un' },
  });
  await press(/Camisa/);
  // The note names two sizes, P and M, so no single variant is suggested. The link then carries
  // the product with a null variant.
  expect(await screen.findByRole('button', { name: 'Escolha a cor e o tamanho' })).toBeTruthy();
  await press('Distribuir na compra');
  expect(onLinked.mock.calls).toMatchObject([[{ productHasVariants: true, variantId: null }]]);
});

test('to change the variant alone begins with the present one', async () => {
  const { onLinked } = open({
    article: { description: 'CAMISA AZUL M', barcode: null, unit: 'un' },
    productId: shirt.id,
    variantId: 'Preto / P',
    startAtVariant: true,
  });
  const present = await screen.findByRole('button', { name: 'Preto / P' });
  expect(present.getAttribute('aria-pressed')).toBe('true');
  // The description points to Azul / M, but the variant already linked takes precedence, so no
  // suggestion appears.
  expect(screen.queryByText(/deve ser/)).toBeNull();
  await press('Azul / P');
  await press('Usar Azul / P');
  expect(onLinked.mock.calls).toMatchObject([[{ variantId: 'Azul / P' }]]);
});

test("a number of the product's own name is no size", async () => {
  open({
    article: { description: 'KIT 4 CUECAS INFANTIL', barcode: null, unit: 'un' },
    productId: kit.id,
    startAtVariant: true,
  });
  await press('Cadastrar outra variação');
  const size = await screen.findByRole<HTMLInputElement>('textbox', { name: /Tamanho/ });
  // The 4 in the description matches a size, but it comes from the name "Kit 4 cuecas", so the
  // field must stay empty.
  expect(size.value).toBe('');
  expect(screen.queryByText(/deve ser/)).toBeNull();
});

// Each pair holds the unit on the invoice and the unit of the new product: par and kg are kept,
// while cx and sc become un.
test.each([
  ['par', 'par'],
  ['kg', 'kg'],
  ['cx', 'un'],
  ['sc', 'un'],
])('an article that the shop lacks comes in %s, and is registered in %s', async (unit, soldIn) => {
  const { onLinked } = open({
    article: { description: 'MEIA CANO ALTO', barcode: '7890001230024', unit },
  });
  await press('Cadastrar produto novo');
  await press('Cadastrar e usar');
  // The link follows only after the POST has been answered, hence the wait. The name is also
  // turned from capitals into "Meia Cano Alto".
  await waitFor(() =>
    expect(onLinked.mock.calls).toMatchObject([
      [{ productId: 'new', productName: 'Meia Cano Alto', productUnit: soldIn }],
    ]),
  );
});

test('an article with the barcode of another product can be registered without it', async () => {
  const { onLinked } = open({
    article: { description: 'CANECA', barcode: belt.barcode, unit: 'un' },
  });
  await press('Cadastrar produto novo');
  // The form starts with the barcode of the article, which belongs to the belt, so this first
  // attempt is refused. Once the field is cleared, the second passes, and the single call below
  // shows that the refused one linked nothing.
  await press('Cadastrar e usar');
  expect(await screen.findByText(message)).toBeTruthy();
  await userEvent.clear(screen.getByLabelText(/Código de barras/));
  await press('Cadastrar e usar');
  await waitFor(() => expect(onLinked.mock.calls).toMatchObject([[{ productName: 'Caneca' }]]));
});
