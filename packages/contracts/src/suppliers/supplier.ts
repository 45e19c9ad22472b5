import type { PurchaseSummary } from '../purchases/records.ts';

export interface Supplier {
  id: string;
  name: string;
  /** Company name on the supplier's invoices. */
  legalName: string | null;
  /** CPF or CNPJ, without punctuation. */
  document: string | null;
  documentFormatted: string | null;
  contactName: string | null;
  /** Number in international format, like `phone`. */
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
  /** False: the supplier isn't offered for new purchases. */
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

export interface SupplierDetails extends Supplier {
  stats: SupplierStats;
  /** Newest purchase first. */
  recentPurchases: PurchaseSummary[];
}
