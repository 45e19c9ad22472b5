import { check, signupSchema } from '@torvi/contracts';
import { ApiError, errorMessage } from '#core/api/errors.ts';

export interface SignupValues {
  storeName: string;
  segment: string;
  name: string;
  phone: string;
  email: string;
  password: string;
  acceptTerms: boolean;
}

export const emptySignup: SignupValues = {
  storeName: '',
  segment: '',
  name: '',
  phone: '',
  email: '',
  password: '',
  acceptTerms: false,
};

/** One message per field; `form` holds what concerns none of them. */
export type SignupErrors = Partial<Record<keyof SignupValues | 'form', string | undefined>>;

export const hasErrors = (errors: SignupErrors) => Object.values(errors).some(Boolean);

/** Only the first step shows these fields, so that is where their errors must be seen. */
export const concernsStore = ({ storeName, segment }: SignupErrors) =>
  hasErrors({ storeName, segment });

export function checkStore({ storeName, segment }: SignupValues): SignupErrors {
  return {
    storeName: storeName.trim().length < 2 ? 'Informe o nome da loja' : undefined,
    segment: segment === '' ? 'Escolha o que você vende' : undefined,
  };
}

export function checkSignup(values: SignupValues) {
  return check(signupSchema, { ...values, phone: values.phone || null });
}

/** Where to show what the server has said about a sign-up. */
export function refusedSignup(failure: unknown): SignupErrors {
  if (!(failure instanceof ApiError)) return { form: errorMessage(failure) };

  const shown = Object.entries(failure.fields).filter(([field]) =>
    Object.hasOwn(emptySignup, field),
  );
  if (shown.length > 0) return Object.fromEntries(shown);
  return { [failure.code === 'CONFLICT' ? 'email' : 'form']: failure.message };
}

/** What both steps of the form get. */
export interface SignupStepProps {
  values: SignupValues;
  errors: SignupErrors;
  onChange: <Name extends keyof SignupValues>(field: Name, value: SignupValues[Name]) => void;
}
