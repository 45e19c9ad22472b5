import {
  digitsOnly,
  type FieldMessages,
  faultsIn,
  nationalDigits,
  parseOrThrow,
  type StoreProfile,
  storeProfileChangeSchema,
} from '@torvi/contracts';
import { changesOf } from '#core/form/changesOf.ts';

/** Form values of the store's data. Empty: the store has no such data. */
export type StoreForm = Record<keyof StoreProfile, string>;

export function storeForm(company: StoreProfile): StoreForm {
  return {
    name: company.name,
    legalName: company.legalName ?? '',
    document: company.document ?? '',
    stateRegistration: company.stateRegistration ?? '',
    segment: company.segment ?? '',
    email: company.email ?? '',
    phone: nationalDigits(company.phone),
    whatsapp: nationalDigits(company.whatsapp),
    zipCode: digitsOnly(company.zipCode),
    street: company.street ?? '',
    number: company.number ?? '',
    complement: company.complement ?? '',
    district: company.district ?? '',
    city: company.city ?? '',
    state: company.state ?? '',
  };
}

export function checkStore(values: StoreForm, saved: StoreForm): FieldMessages {
  const changes = changesOf(values, saved);
  const isCut = changes.zipCode && digitsOnly(changes.zipCode).length !== 8;
  return {
    ...(isCut && { zipCode: 'O CEP tem 8 números.' }),
    ...faultsIn(storeProfileChangeSchema, changes),
  };
}

/** Returns the changed fields. The others aren't sent, because they may have been changed elsewhere in the meantime. */
export const storeChanges = (values: StoreForm, saved: StoreForm) =>
  parseOrThrow(storeProfileChangeSchema, changesOf(values, saved));
