import { formatTaxId, type Supplier, type SupplierDetails } from '@torvi/contracts';
import type { Db } from '../database/database.ts';
import { entries } from '../finance/entries.ts';
import { purchaseSummary } from '../purchases/purchaseRecord.ts';
import { purchases } from '../purchases/purchases.ts';
import { todayOf } from '../stores/stores.ts';
import type { StoredSupplier } from './suppliers.ts';

/** Returns a database filter for the purchases made from a supplier. Drafts and canceled purchases don't count. */
const bought = ({ companyId, id }: StoredSupplier) =>
  ({ companyId, supplierId: id, status: ['ordered', 'received'] }) as const;

export function supplierRecord(db: Db, { companyId, ...supplier }: StoredSupplier): Supplier {
  const asked = bought({ companyId, ...supplier });
  const last = purchases.first(db, asked, { order: '-number' });
  return {
    ...supplier,
    documentFormatted: formatTaxId(supplier.document) || null,
    purchasesCount: purchases.count(db, asked),
    lastPurchaseAt: last?.createdAt ?? null,
  };
}

export function supplierDetails(db: Db, supplier: StoredSupplier): SupplierDetails {
  const { companyId, id: supplierId } = supplier;
  const record = supplierRecord(db, supplier);
  const [spent] = purchases.groups(db, bought(supplier), { by: [], sum: ['totalCents'] });
  const today = todayOf(db, companyId);
  const owed = (dueDate?: { before: string }) =>
    entries.groups(
      db,
      { companyId, supplierId, type: 'expense', status: 'pending', dueDate },
      { by: [], sum: ['amountCents'] },
    )[0]?.amountCents ?? 0;
  return {
    ...record,
    stats: {
      purchasesCount: record.purchasesCount,
      totalPurchasedCents: spent?.totalCents ?? 0,
      openPayablesCents: owed(),
      overduePayablesCents: owed({ before: today }),
    },
    recentPurchases: purchases
      .find(db, { companyId, supplierId }, { order: '-number', limit: 10 })
      .map(purchaseSummary),
  };
}
