/*
 * Turns a supplier's place and address into single-line texts.
 */
import { formatCep, joined, type Supplier } from '@torvi/contracts';

/** Returns city and state: "Brusque/SC". */
export function cityText({ city, state }: Pick<Supplier, 'city' | 'state'>): string | null {
  // A state without a city isn't shown: the result is then the empty city itself.
  return city && state ? `${city}/${state}` : city;
}

type Address = Pick<Supplier, 'street' | 'number' | 'district' | 'city' | 'state' | 'zipCode'>;

/**
 * The number appears only together with a street, since alone it would mean nothing.
 */
export function supplierAddress(supplier: Address): string {
  const { street, number, district, zipCode } = supplier;
  return joined(' · ', [
    street && joined(', ', [street, number]),
    district,
    cityText(supplier),
    zipCode && `CEP ${formatCep(zipCode)}`,
  ]);
}
