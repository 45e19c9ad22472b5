import {
  type CatalogSettings,
  type Company,
  catalogPatchSchema,
  type FieldMessages,
  faultsIn,
  formatCep,
  nationalDigits,
} from '@torvi/contracts';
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

export function checkStoreData({ whatsapp, phone, email }: StoreData): FieldMessages {
  const isCut = (number: string) => number !== '' && number.length < 10;
  const cutText = 'Informe o DDD e o número. Ex.: (11) 98888-7777';
  return {
    ...(isCut(whatsapp) && { whatsapp: cutText }),
    ...(isCut(phone) && { phone: cutText }),
    ...faultsIn(catalogPatchSchema, { whatsapp, phone, email }),
  };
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
