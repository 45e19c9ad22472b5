import type { DeliveryAddress } from '../orders/delivery.ts';
import { joined } from './text.ts';

type Address = Partial<DeliveryAddress>;

/** Formats an address without its unknown parts: "Rua das Flores, 12 - Centro - São Paulo/SP - CEP 01310-100". */
export function formatAddress(address: Address | null | undefined): string {
  if (!address) return '';
  const line = addressLine(' - ', address);
  return address.reference ? `${line} (ref.: ${address.reference})` : line;
}

/**
 * Formats an address with the given separator between its parts: "Rua A, 10 · Centro · Campinas/SP · CEP 13010-000".
 */
export function addressLine(separator: string, address: Omit<Address, 'reference'>): string {
  const { street, number, complement, district, city, state, zipCode } = address;
  return joined(separator, [
    joined(', ', [street, number]),
    complement,
    district,
    joined('/', [city, state]),
    zipCode && `CEP ${zipCode.replace(/^(\d{5})(\d{3})$/, '$1-$2')}`,
  ]);
}
