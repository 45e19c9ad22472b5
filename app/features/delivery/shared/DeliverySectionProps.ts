import type { DeliverySettings, FieldMessages } from '@torvi/contracts';

/** Props of the cards on the delivery page. Each card edits one part of the settings. */
export interface DeliverySectionProps<Part extends keyof DeliverySettings> {
  values: DeliverySettings[Part];
  onChange: (changes: Partial<DeliverySettings[Part]>) => void;
  /** Error messages by their path in the delivery settings: "localDelivery.distance.maxKm". */
  errors: FieldMessages;
}
