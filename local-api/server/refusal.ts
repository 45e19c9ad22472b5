import type { ApiErrorDetails, FieldMessages } from '@torvi/contracts';

/** Thrown by an endpoint that does not do what it was asked: nothing it wrote is kept. */
export class Refusal extends Error {
  readonly status: 400 | 401 | 403 | 404 | 409 | 413 | 422 | 429 | 503;
  readonly code: string;
  readonly details: ApiErrorDetails | undefined;

  constructor(status: Refusal['status'], code: string, message: string, details?: ApiErrorDetails) {
    super(message);
    this.status = status;
    this.code = code;
    this.details = details;
  }
}

export const refuse = {
  fields: (fields: FieldMessages) =>
    new Refusal(422, 'VALIDATION', firstMessage(fields), { fields: { ...fields } }),
  notFound: (what = 'Registro não encontrado.') => new Refusal(404, 'NOT_FOUND', what),
  /** The fields name records that are gone, or that belong to another store. */
  missing: (fields: FieldMessages) =>
    new Refusal(404, 'NOT_FOUND', firstMessage(fields), { fields: { ...fields } }),
  signedOut: () => new Refusal(401, 'UNAUTHENTICATED', 'Sua sessão terminou. Entre de novo.'),
  forbidden: (message = 'Você não tem permissão para isso.') =>
    new Refusal(403, 'FORBIDDEN', message),
  conflict: (message: string, details?: ApiErrorDetails) =>
    new Refusal(409, 'CONFLICT', message, details),
  /** The request is well formed, but cannot be done as things are. */
  unprocessable: (message: string, details?: ApiErrorDetails) =>
    new Refusal(422, 'UNPROCESSABLE', message, details),
  unavailable: (message: string) => new Refusal(503, 'UNAVAILABLE', message),
};

/** Screens without a place for a field's message still say what is wrong. */
function firstMessage(fields: FieldMessages): string {
  const messages = Object.values(fields);
  return messages.length === 1 && messages[0] ? messages[0] : 'Confira os campos destacados.';
}
