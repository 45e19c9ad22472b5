import {
  type CatalogSettings,
  type Company,
  catalogPatchSchema,
  type FieldMessages,
  faultsIn,
  formatCep,
  nationalDigits,
} from '@torvi/contracts';
import { changesOf } from '#core/form/changesOf.ts';
import { hoursByDay } from '../../shared/businessHours.ts';

export const storeDataOf = (catalog: CatalogSettings) => ({
  headline: catalog.headline ?? '',
  description: catalog.description ?? '',
  whatsapp: nationalDigits(catalog.whatsapp),
  phone: nationalDigits(catalog.phone),
  email: catalog.email ?? '',
  showAddress: catalog.showAddress,
  businessHours: hoursByDay(catalog.businessHours),
  closedMessage: catalog.closedMessage ?? '',
});
export type StoreData = ReturnType<typeof storeDataOf>;

export function checkStoreData(
  { whatsapp, phone, email }: StoreData,
  saved: StoreData,
): FieldMessages {
  return faultsIn(catalogPatchSchema, changesOf({ whatsapp, phone, email }, saved));
}

type Address = Pick<
  Company,
  'street' | 'number' | 'complement' | 'district' | 'city' | 'state' | 'zipCode'
>;

/** "Rua A, 10 · Loja 2 · Centro · Campinas/SP · CEP 13010-000"; empty when nothing of it is known. */
export function addressLine(store: Address): string {
  const { street, number, complement, district, city, state, zipCode } = store;
  return joined(' · ', [
    joined(', ', [street, number]),
    complement,
    district,
    joined('/', [city, state]),
    zipCode && `CEP ${formatCep(zipCode)}`,
  ]);
}

const joined = (separator: string, parts: readonly (string | null)[]) =>
  parts.filter((part) => part?.trim()).join(separator);
