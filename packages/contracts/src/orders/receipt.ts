import type { ReceiptSettings } from '../company/settings.ts';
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
