import { formatTaxId, type Supplier, type SupplierDetails } from '@torvi/contracts';
import type { StoredSupplier } from './suppliers.ts';

/** Purchases are not recorded yet, so nobody has sold anything to the shop. */
const noPurchases = { purchasesCount: 0, lastPurchaseAt: null };
const nothingBought = {
  purchasesCount: 0,
  totalPurchasedCents: 0,
  openPayablesCents: 0,
  overduePayablesCents: 0,
};

export function supplierRecord({ companyId, ...supplier }: StoredSupplier): Supplier {
  const documentFormatted = formatTaxId(supplier.document) || null;
  return { ...supplier, ...noPurchases, documentFormatted };
}

export function supplierDetails(supplier: StoredSupplier): SupplierDetails {
  return { ...supplierRecord(supplier), stats: nothingBought };
}
