import { joined, type StoreProfile } from '@torvi/contracts';

type Address = Pick<
  StoreProfile,
  'street' | 'number' | 'complement' | 'district' | 'city' | 'state'
>;

/** "Rua A, 10 - Loja 2, Centro, Campinas/SP"; null when nothing of it is known. */
export function storeAddress(store: Address): string | null {
  const { street, number, complement, district, city, state } = store;
  const place = joined(' - ', [joined(', ', [street, number]), complement]);
  return joined(', ', [place, district, joined('/', [city, state])]) || null;
}
