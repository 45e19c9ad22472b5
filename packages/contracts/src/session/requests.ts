import * as v from 'valibot';
import {
  choice,
  emailField,
  idField,
  knownPasswordField,
  optionalText,
  passwordField,
  requiredText,
  text,
  tokenField,
  withDefault,
} from '../schema/pieces.ts';

/** Where the app runs: in a browser, in the desktop shell or in the mobile shell. */
export const clientTypes = ['web', 'desktop', 'mobile'] as const;
export type ClientType = (typeof clientTypes)[number];

export const loginSchema = v.object({
  email: emailField,
  password: knownPasswordField,
  clientType: withDefault(choice(clientTypes), 'web'),
  deviceName: optionalText(80),
});

export const mfaSchema = v.object({
  challengeToken: tokenField,
  /** Of the authenticator app, or a recovery code. */
  code: v.pipe(v.string(), v.trim(), v.minLength(6), v.maxLength(20)),
});

export const signupSchema = v.object({
  name: requiredText(120, 'Informe seu nome'),
  email: emailField,
  password: passwordField,
  phone: optionalText(30),
  storeName: requiredText(80, 'Informe o nome da loja'),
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

export const acceptInviteSchema = v.object({
  token: tokenField,
  name: optionalText(120),
  password: v.optional(passwordField),
});
