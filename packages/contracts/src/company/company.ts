import * as v from 'valibot';
import {
  addressFields,
  knownPasswordField,
  optionalEmailField,
  optionalText,
  ownPhoneField,
  requiredText,
  taxIdField,
  trimmedText,
} from '../schema/pieces.ts';
import type { CompanySettings } from './settings.ts';

/** The store's own data, as its form sends it: always all of it. */
export const storeProfileSchema = v.object({
  name: requiredText(80, 'Informe o nome da loja'),
  legalName: optionalText(120),
  document: taxIdField,
  stateRegistration: optionalText(30),
  segment: optionalText(40),
  email: optionalEmailField,
  phone: ownPhoneField,
  whatsapp: ownPhoneField,
  ...addressFields,
});
export type StoreProfile = v.InferOutput<typeof storeProfileSchema>;

/** Fields that are not sent keep what is stored. */
export const storeProfileChangeSchema = v.partial(storeProfileSchema);

export const onboardingSchema = v.object({
  dismissCard: v.optional(trimmedText(40)),
  completedTour: v.optional(v.boolean()),
});

export const supportAccessSchema = v.object({ allow: v.boolean() });

export const storeDeletionSchema = v.object({
  password: knownPasswordField,
  confirmation: v.literal('EXCLUIR', 'Digite EXCLUIR para confirmar'),
  reason: optionalText(500),
});
export type StoreDeletion = v.InferInput<typeof storeDeletionSchema>;

/** The store. */
export interface Company extends StoreProfile {
  id: string;
  logoUrl: string | null;
  /** Days and periods of the store are counted in this zone. */
  timezone: string;
  allowSupportAccess: boolean;
  deletionScheduledFor: string | null;
  onboarding: { dismissedCards: string[]; completedTour: boolean };
  settings: CompanySettings;
}
