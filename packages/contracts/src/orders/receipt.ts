import type { StoreProfile } from '../company/company.ts';
import type { ReceiptSettings } from '../company/settings.ts';
import { addressLine } from '../format/address.ts';
import type { Order } from './order.ts';

export interface ReceiptData {
  order: Order;
  store: ReceiptStore;
  settings: ReceiptSettings;
  /** Pix code for the amount due. Absent: nothing is due, or the store has no valid Pix key. */
  pix?: { payload: string };
}

export interface ReceiptStore {
  name: string;
  legalName: string | null;
  document: string | null;
  address: string | null;
  phone: string | null;
  whatsapp: string | null;
  logoUrl: string | null;
}

export function receiptStoreOf(store: StoreProfile & Pick<ReceiptStore, 'logoUrl'>): ReceiptStore {
  const { name, legalName, document, phone, whatsapp, logoUrl } = store;
  const address = addressLine(', ', store) || null;
  return { name, legalName, document, address, phone, whatsapp, logoUrl };
}
