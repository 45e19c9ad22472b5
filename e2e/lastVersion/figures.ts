/*
 * Reduces the store's data to names, numbers and short strings that survive a round trip through
 * JSON. The requests run one after another in the session of the given shop, and the results are
 * keyed by name or number instead of id. `keep.ts` writes the result to a file, and
 * `update.spec.ts` expects the next version to return the same.
 */
import type {
  AccountOverview,
  Customer,
  OrderListItem,
  PagedList,
  PosProduct,
  PurchaseSummary,
  SessionRecord,
  TeamMember,
} from '@torvi/contracts';
import type { Shop } from '../shop.ts';

/** Reads the store's data that must be the same after an update. Contains no values that depend on the date. */
export async function figuresOf(shop: Shop) {
  // Appends `&pageSize=100` as it stands, so each path needs a question mark already, even a bare
  // one as in `/orders?`. Only the first page is read, so the store must stay below 100 rows of a
  // kind to be compared in full.
  const list = async <Row>(path: string) =>
    (await shop.call<PagedList<Row>>('GET', `${path}&pageSize=100`)).items;
  // Keeps the order of the answer, so a different sorting counts as a difference too.
  const found = async (path: string) =>
    (await list<{ name: string }>(path)).map(({ name }) => name).join();

  const { accounts } = await shop.call<AccountOverview>('GET', '/finance/accounts');
  const goods = await shop.call<PosProduct[]>('GET', '/products/pos');
  const orders = await list<OrderListItem>('/orders?');
  const purchases = await list<PurchaseSummary>('/purchases?');
  const customers = await list<Customer>('/customers?');
  const team = await shop.call<TeamMember[]>('GET', '/team/members');
  const { companies } = await shop.call<SessionRecord>('GET', '/auth/me');
  return {
    stores: companies.map(({ name, role }) => `${name}: ${role}`).join(),
    chosenRights: team.flatMap((each) => (each.role === 'custom' ? each.permissions : [])).join(),
    balances: Object.fromEntries(accounts.map((each) => [each.name, each.balanceCents])),
    customers: Object.fromEntries(customers.map((each) => [each.name, each.balanceCents])),
    stock: Object.fromEntries(
      goods.flatMap(({ name, stock, variants }) => [
        [name, stock],
        ...variants.map((each) => [`${name} ${each.name}`, each.stock]),
      ]),
    ),
    orders: Object.fromEntries(
      orders.map((each) => [
        each.number,
        `${each.status}: ${each.paidCents} of ${each.totalCents}, ${each.owedOnAccountCents} owed`,
      ]),
    ),
    purchases: Object.fromEntries(
      purchases.map((each) => [each.number, `${each.status}: ${each.totalCents}`]),
    ),
    found: {
      'joao sa': await found('/customers?q=joao%20sa'),
      debtors: await found('/customers?filter=debtors'),
      cafe: await found('/products?q=cafe'),
      barcode: await found('/products?q=7891000000017'),
    },
  };
}
