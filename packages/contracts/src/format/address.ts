import type { DeliveryAddress } from '../orders/delivery.ts';
import { joined, slugify } from './text.ts';

type Address = { [Field in keyof DeliveryAddress]?: DeliveryAddress[Field] | undefined };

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

/** Formats a store's address: "Rua A, 10 - Loja 2, Centro, Campinas/SP". Null: all its fields are empty. */
export function formatStoreAddress(store: Address): string | null {
  const { street, number, complement, district, city, state } = store;
  const place = joined(' - ', [joined(', ', [street, number]), complement]);
  return joined(', ', [place, district, joined('/', [city, state])]) || null;
}

/**
 * Tells whether a text is a store's address, perhaps with other punctuation or without its last parts: "rua a 10, loja
 * 2". False if the text says more than the address.
 */
export function isStoreAddress(text: string, store: Address): boolean {
  const wordsOf = (address: string) => slugify(address, Infinity).split('-').filter(Boolean);
  const words = new Set(wordsOf(text));
  const known = new Set(wordsOf(addressLine(' ', store)));
  const place = wordsOf(joined(' ', [store.street, store.number]));
  return (
    words.size > 0 &&
    [...words].every((word) => known.has(word)) &&
    place.every((word) => words.has(word))
  );
}
