import type { CompanySettings } from '@torvi/contracts';

/** Task that a new store has to do once. */
export interface SetupStep {
  key: string;
  title: string;
  description: string;
  done: boolean;
  to: string;
}

/** Tells whether customers can pay without coming to the shop, by Pix or online payment. */
export function takesRemotePayments({ payment: { pix, online } }: CompanySettings): boolean {
  return (pix.enabled && pix.key !== '') || online.enabled;
}

export function delivers({ delivery }: CompanySettings): boolean {
  return delivery.localDelivery.enabled || delivery.shipping.enabled;
}
