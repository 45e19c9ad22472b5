/*
 * Defines the export of the movements on the customers' fiado accounts, with the balance after
 * each line. The generator reads the entries from the oldest to the newest and keeps a running
 * balance for each customer, which starts with the sum of the entries before the period. It yields
 * the entry together with that balance and the names of the customer and the user.
 */
import { formatOrderNumber, ledgerEntryName, paymentMethodLabels, sumOf } from '@torvi/contracts';
import { users } from '../../accounts/users.ts';
import { accountEntries } from '../../customers/account.ts';
import { customers } from '../../customers/customers.ts';
import type { StoredAccountEntry } from '../../customers/StoredAccountEntry.ts';
import type { Db } from '../../database/database.ts';
import { moment, money, report, text } from '../report.ts';

interface NamedEntry {
  entry: StoredAccountEntry;
  customer: string | undefined;
  user: string | undefined;
  balanceCents: number;
}

export const fiadoReport = report<NamedEntry>({
  type: 'fiado',
  label: 'Movimentos de fiado',
  description: 'Compras fiado, pagamentos e ajustes na conta dos clientes.',
  fileName: 'fiado',
  right: 'customers.fiado',
  usesPeriod: true,
  *rows({ db, storeId }, period) {
    const asked = { companyId: storeId, createdAt: period };
    // Balance in cents after the latest line of each customer. The older entries are thus added up
    // just once per customer, at the first line. A balance of 0 is kept too, because `??` skips
    // only null and undefined.
    const balances = new Map<string, number>();
    for (const entry of accountEntries.each(db, asked, { order: 'createdAt' })) {
      const { customerId, deltaCents } = entry;
      // An offline sale may be booked after newer entries, so the stored balances don't follow the order of the lines.
      const beforeCents = balances.get(customerId) ?? balanceBefore(db, customerId, period.from);
      // Depends on the order by `createdAt`. With -5000 before the period, a payment of 3000 gives
      // -2000, and a purchase of -1000 then gives -3000.
      const balanceCents = beforeCents + deltaCents;
      balances.set(customerId, balanceCents);
      const customer = customers.get(db, customerId)?.name;
      yield { entry, customer, user: users.get(db, entry.userId)?.name, balanceCents };
    }
  },
  columns: [
    moment('Data', ({ entry }) => entry.createdAt),
    text('Cliente', ({ customer }) => customer, { width: 28 }),
    text('Movimento', ({ entry }) => ledgerEntryName(entry), { width: 20 }),
    text('Venda', ({ entry }) => entry.orderNumber && formatOrderNumber(entry.orderNumber), {
      width: 8,
    }),
    text(
      'Pagamento',
      ({ entry }) => entry.paymentMethod && paymentMethodLabels[entry.paymentMethod],
    ),
    // For sales, the note is the same text as in the column "Movimento". It isn't repeated here.
    text('Observação', ({ entry }) => (entry.note === ledgerEntryName(entry) ? null : entry.note), {
      width: 30,
    }),
    text('Registrado por', ({ user }) => user),
    // Negative amounts increase the customer's debt.
    money('Valor', ({ entry }) => entry.deltaCents),
    money('Saldo depois', ({ balanceCents }) => balanceCents),
  ],
});

/**
 * Leaves out entries made exactly at `before`. The period includes that moment, so no entry counts
 * twice.
 */
const balanceBefore = (db: Db, customerId: string, before: string) =>
  sumOf(
    accountEntries.find(db, { customerId, createdAt: { before } }),
    ({ deltaCents }) => deltaCents,
  );
