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

/** Store details. The form always sends all of them. */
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

/** Body of a change to the store details. Absent fields keep their stored value. */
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

export interface Company extends StoreProfile {
  id: string;
  logoUrl: string | null;
  /** Time zone in which the store's days, months and reports begin and end. */
  timezone: string;
  allowSupportAccess: boolean;
  deletionScheduledFor: string | null;
  onboarding: { dismissedCards: string[]; completedTour: boolean };
  settings: CompanySettings;
}
