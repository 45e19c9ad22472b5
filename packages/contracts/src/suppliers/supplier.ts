import type { PurchaseSummary } from '../purchases/records.ts';

/** Someone from whom the shop buys. */
export interface Supplier {
  id: string;
  name: string;
  /** The name on their invoices. */
  legalName: string | null;
  /** CPF or CNPJ, without dots and dashes. */
  document: string | null;
  documentFormatted: string | null;
  /** Who serves the shop there. */
  contactName: string | null;
  /** In international form, as is `phone`. */
  whatsapp: string | null;
  phone: string | null;
  email: string | null;
  zipCode: string | null;
  street: string | null;
  number: string | null;
  district: string | null;
  city: string | null;
  state: string | null;
  notes: string | null;
  /** False: no longer offered for purchases. */
  isActive: boolean;
  deletedAt: string | null;
  purchasesCount: number;
  lastPurchaseAt: string | null;
}

export interface SupplierStats {
  purchasesCount: number;
  totalPurchasedCents: number;
  openPayablesCents: number;
  overduePayablesCents: number;
}

/** One supplier, with what the shop bought there and still has to pay. */
export interface SupplierDetails extends Supplier {
  stats: SupplierStats;
  /** The newest first. */
  recentPurchases: PurchaseSummary[];
}
