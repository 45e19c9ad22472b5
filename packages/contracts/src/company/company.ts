import * as v from 'valibot';
import {
  addressFields,
  knownPasswordField,
  maxCommentLength,
  maxNameLength,
  optionalEmailField,
  optionalText,
  ownPhoneField,
  requiredText,
  taxIdField,
  trimmedText,
} from '../schema/pieces.ts';
import type { CompanySettings } from './settings.ts';

export const maxStoreNameLength = 80;
export const maxStateRegistrationLength = 30;

/** The store's own data, as its form sends it: always all of it. */
export const storeProfileSchema = v.object({
  name: requiredText(maxStoreNameLength, 'Informe o nome da loja'),
  legalName: optionalText(maxNameLength),
  document: taxIdField,
  stateRegistration: optionalText(maxStateRegistrationLength),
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
  reason: optionalText(maxCommentLength),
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
