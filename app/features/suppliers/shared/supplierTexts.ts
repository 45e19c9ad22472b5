import { formatCep, type Supplier } from '@torvi/contracts';

export const joined = (...parts: (string | false | null | undefined)[]) =>
  parts.filter(Boolean).join(' · ');

/** "Brusque/SC" */
export function placeOf({ city, state }: Pick<Supplier, 'city' | 'state'>): string | null {
  return city && state ? `${city}/${state}` : city;
}

type Address = Pick<Supplier, 'street' | 'number' | 'district' | 'city' | 'state' | 'zipCode'>;

export function supplierAddress(supplier: Address): string {
  const { street, number, district, zipCode } = supplier;
  return joined(
    street && [street, number].filter(Boolean).join(', '),
    district,
    placeOf(supplier),
    zipCode && `CEP ${formatCep(zipCode)}`,
  );
}
