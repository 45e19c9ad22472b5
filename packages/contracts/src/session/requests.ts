/*
 * Checks the bodies of requests about signing in, accounts and invitations. Passwords follow two
 * rules: a new one must meet the length rules of `passwordField`, while one that already exists
 * goes through `knownPasswordField`. Steps that continue an earlier one carry a token instead of
 * an e-mail. The input types describe what a client sends, before defaults and trimming are
 * applied.
 */
import * as v from 'valibot';
import { maxStoreNameLength } from '../company/company.ts';
import {
  choice,
  emailField,
  idField,
  knownPasswordField,
  maxNameLength,
  optionalText,
  ownPhoneField,
  passwordField,
  requiredText,
  text,
  tokenField,
  withDefault,
} from '../schema/pieces.ts';

export const clientTypes = ['web', 'desktop', 'mobile'] as const;
export type ClientType = (typeof clientTypes)[number];

export const loginSchema = v.object({
  email: emailField,
  password: knownPasswordField,
  clientType: withDefault(choice(clientTypes), 'web'),
  deviceName: optionalText(80),
});

/** Code from the authenticator app, or a recovery code. */
const secondStepCode = v.pipe(v.string(), v.trim(), v.minLength(6), v.maxLength(20));

export const mfaSchema = v.object({ challengeToken: tokenField, code: secondStepCode });

/** Changes that users make to their own profile. If `phone` is absent, it isn't changed. */
export const profileUpdateSchema = v.object({
  name: requiredText(maxNameLength, 'Informe seu nome'),
  phone: v.optional(ownPhoneField),
});
export type ProfileUpdate = v.InferInput<typeof profileUpdateSchema>;

/**
 * The two fields differ on purpose: the length rules for new passwords apply to the replacement
 * only.
 */
export const changePasswordSchema = v.object({
  currentPassword: knownPasswordField,
  newPassword: passwordField,
});
export type PasswordChange = v.InferInput<typeof changePasswordSchema>;

/**
 * Takes exactly six digits, so a longer recovery code doesn't fit here, unlike in
 * `mfaDisableSchema`.
 */
export const mfaEnableSchema = v.object({
  code: v.pipe(v.string(), v.trim(), v.regex(/^\d{6}$/, 'Código de 6 dígitos')),
});

export const mfaDisableSchema = v.object({
  password: knownPasswordField,
  code: secondStepCode,
});
export type MfaDisable = v.InferInput<typeof mfaDisableSchema>;

/**
 * A missing `acceptTerms` becomes false, which the literal `true` then refuses. The user thus
 * reads the message about the terms and not the general one for a missing field.
 */
export const signupSchema = v.object({
  name: requiredText(maxNameLength, 'Informe seu nome'),
  email: emailField,
  password: passwordField,
  phone: ownPhoneField,
  storeName: requiredText(maxStoreNameLength, 'Informe o nome da loja'),
  segment: withDefault(text(40), 'outro'),
  acceptTerms: v.optional(v.literal(true, 'É preciso aceitar os termos de uso'), false as never),
  referral: optionalText(60),
});
export type SignupInput = v.InferInput<typeof signupSchema>;

export const forgotPasswordSchema = v.object({ email: emailField });
export const resetPasswordSchema = v.object({ token: tokenField, password: passwordField });
export const verifyEmailSchema = v.object({ token: tokenField });
export const reauthSchema = v.object({ password: knownPasswordField });
export const switchCompanySchema = v.object({ companyId: idField });
export const impersonateSchema = v.object({ token: tokenField });

/**
 * Name and password may be absent, but a password that is sent must meet the rules for new ones.
 */
export const acceptInviteSchema = v.object({
  token: tokenField,
  name: optionalText(maxNameLength),
  password: v.optional(passwordField),
});
