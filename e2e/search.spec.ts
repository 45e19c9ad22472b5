/*
 * Searches in places where the current filter hides the wanted result, and follows the offer to
 * search more widely. Customers, orders and the counter are tried in turn. The first customer and
 * order number come from the API, while the two similar names are created here, because the
 * difference of one letter matters.
 */
import {
  type Customer,
  formatOrderNumber,
  type OrderListItem,
  type PagedList,
} from '@torvi/contracts';
import { expect, test } from './shop.ts';

test('an empty list offers to search without its filter', async ({ page, shop }) => {
  await shop.signIn();
  const press = (name: string) => page.getByRole('button', { name }).click();

  const path = '/customers?filter=all&pageSize=100';
  const { items: customers } = await shop.call<PagedList<Customer>>('GET', path);
  // Someone without a balance is missing from the filter for debtors, so the list comes up empty.
  const free = customers.find(({ balanceCents }) => balanceCents === 0)?.name ?? '';
  await shop.open(`/clientes?filtro=debtors&q=${encodeURIComponent(free)}`);
  await press('Buscar em todos os clientes');
  await expect(page.getByRole('link', { name: free })).toBeVisible();

  const sales = await shop.call<PagedList<OrderListItem>>('GET', '/orders?view=sales&pageSize=1');
  const number = sales.items[0]?.number ?? 0;
  // This address doesn't ask for the concluded sales. After the switch to them, the number must
  // still be in the search field.
  await shop.open(`/pedidos?q=${number}`);
  await press('Buscar nas vendas concluídas');
  await expect(page.getByRole('searchbox')).toHaveValue(`${number}`);
  await expect(page.getByRole('link', { name: formatOrderNumber(number) })).toBeVisible();

  // An order in progress that is only similar must not hide the sale that was meant.
  const items = [{ name: 'Boné', quantity: 1, unitPriceCents: 40_00 }];
  const payments = [{ method: 'pix', amountCents: 40_00 }];
  // `more` decides where an order belongs: `complete: false` leaves it in progress, and a payment
  // of the full 40,00 concludes it.
  const book = async (name: string, more: object) => {
    const { id } = await shop.call<Customer>('POST', '/customers', { name });
    await shop.call('POST', '/orders', { customerId: id, items, ...more });
  };
  await book('Luiz Nunes', { complete: false, deliveryType: 'pickup' });
  await book('Luis Prado', { payments });
  await shop.open('/pedidos?q=luis');
  await expect(page.getByText('Luiz Nunes')).toBeVisible();
  await press('Buscar nas vendas concluídas');
  await expect(page.getByText('Luis Prado')).toBeVisible();

  await shop.open('/vender');
  // The bag isn't in this category, so the search has to be widened to find it.
  await page.getByRole('tab', { name: 'Tops' }).click();
  await page.getByRole('searchbox').fill('bolsa de academia');
  await press('Buscar em todas as categorias');
  await expect(
    page.getByRole('button', { name: 'Adicionar Bolsa de academia preta' }),
  ).toBeVisible();
});
