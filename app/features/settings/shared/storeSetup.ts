import type { CompanySettings } from '@torvi/contracts';

/** Something that a new store does once, and whether it has. */
export interface SetupStep {
  key: string;
  title: string;
  description: string;
  done: boolean;
  to: string;
}

/** Whether customers can pay without standing at the counter. */
export function takesRemotePayments({ payment: { pix, online } }: CompanySettings): boolean {
  return (pix.enabled && pix.key !== '') || online.enabled;
}

export function delivers({ delivery }: CompanySettings): boolean {
  return delivery.localDelivery.enabled || delivery.shipping.enabled;
}
