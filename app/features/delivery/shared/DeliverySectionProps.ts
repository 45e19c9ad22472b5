import type { DeliverySettings, FieldMessages } from '@torvi/contracts';

/** What each card of the delivery page is given: its part of the settings, and how to change it. */
export interface DeliverySectionProps<Part extends keyof DeliverySettings> {
  values: DeliverySettings[Part];
  onChange: (changes: Partial<DeliverySettings[Part]>) => void;
  /** By their path in the whole section: "localDelivery.distance.maxKm". */
  errors: FieldMessages;
}
