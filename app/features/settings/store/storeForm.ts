import {
  type Company,
  digitsOnly,
  type FieldMessages,
  faultsIn,
  nationalDigits,
  type StoreProfile,
  shaped,
  storeProfileSchema,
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

export function checkStore(values: StoreForm): FieldMessages {
  const { zipCode, phone, whatsapp } = values;
  const isCut = (number: string) => number !== '' && number.length < 10;
  const cutText = 'Informe o número com DDD.';
  return {
    ...(zipCode !== '' && digitsOnly(zipCode).length !== 8 && { zipCode: 'O CEP tem 8 números.' }),
    ...(isCut(phone) && { phone: cutText }),
    ...(isCut(whatsapp) && { whatsapp: cutText }),
    ...faultsIn(storeProfileSchema, values),
  };
}

/** What a save sends. What is as this device knows it may have changed elsewhere since, and is left alone. */
export function storeChanges(values: StoreForm, company: Company): Partial<StoreProfile> {
  return changesOf(shaped(storeProfileSchema, values), company);
}
