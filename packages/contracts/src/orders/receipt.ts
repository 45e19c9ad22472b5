import type { StoreProfile } from '../company/company.ts';
import type { ReceiptSettings } from '../company/settings.ts';
import { formatCep } from '../format/contact.ts';
import type { Order } from './order.ts';

/** Everything that is printed on a receipt. */
export interface ReceiptData {
  order: Order;
  store: ReceiptStore;
  settings: ReceiptSettings;
  /** While money is due, and the store has a usable key. */
  pix?: { payload: string };
}

export interface ReceiptStore {
  name: string;
  legalName: string | null;
  document: string | null;
  /** In one line. */
  address: string | null;
  phone: string | null;
  whatsapp: string | null;
  logoUrl: string | null;
}

export function receiptStoreOf(store: StoreProfile & Pick<ReceiptStore, 'logoUrl'>): ReceiptStore {
  const { name, legalName, document, phone, whatsapp, logoUrl } = store;
  const { street, number, complement, district, city, state, zipCode } = store;
  const place = [city, state].filter(Boolean).join('/');
  const address = [
    street,
    number,
    complement,
    district,
    place,
    zipCode && `CEP ${formatCep(zipCode)}`,
  ]
    .filter(Boolean)
    .join(', ');
  return { name, legalName, document, address: address || null, phone, whatsapp, logoUrl };
}
