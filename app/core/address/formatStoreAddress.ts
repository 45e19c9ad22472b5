import { type DeliveryAddress, joined } from '@torvi/contracts';

/** Formats an address: "Rua A, 10 - Loja 2, Centro, Campinas/SP". Null: all its fields are empty. */
export function formatStoreAddress(store: Partial<DeliveryAddress>): string | null {
  const { street, number, complement, district, city, state } = store;
  const place = joined(' - ', [joined(', ', [street, number]), complement]);
  return joined(', ', [place, district, joined('/', [city, state])]) || null;
}
