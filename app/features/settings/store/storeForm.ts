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

/** One text for each field, empty for what the store has not told. */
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

/** What a save sends. The rest may have changed elsewhere since, and is left alone. */
export const storeChanges = (values: StoreForm, saved: StoreForm) =>
  parseOrThrow(storeProfileChangeSchema, changesOf(values, saved));
