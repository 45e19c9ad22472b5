import type { DeliveryAddress } from '../orders/delivery.ts';

/** "Rua das Flores, 12 - Centro - São Paulo/SP - CEP 01310-100", leaving out what is not known. */
export function formatAddress(address: Partial<DeliveryAddress> | null | undefined): string {
  if (!address) return '';
  const { street, number, complement, district, city, state, zipCode, reference } = address;
  const place = joined(' - ', [
    joined(', ', [street, number]),
    complement,
    district,
    joined('/', [city, state]),
    zipCode && `CEP ${zipCode.replace(/^(\d{5})(\d{3})$/, '$1-$2')}`,
  ]);
  return reference ? `${place} (ref.: ${reference})` : place;
}

function joined(separator: string, parts: readonly (string | null | undefined)[]): string {
  return parts.filter((part) => part?.trim()).join(separator);
}
