/*
 * Converts the catalogue into the values of the store data form and checks its contact fields;
 * texts that are null become empty, and hours are grouped by weekday.
 */
import {
  type CatalogSettings,
  catalogPatchSchema,
  type FieldMessages,
  faultsIn,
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
  // Checks the result of `changesOf` against the saved values, not the full form, so a contact
  // field left as it was doesn't block other edits.
  return faultsIn(catalogPatchSchema, changesOf({ whatsapp, phone, email }, saved));
}
