import type { ApiErrorDetails, FieldMessages } from '@torvi/contracts';

/** Error with which an endpoint refuses a request. None of the request's changes are saved. */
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
  /** Refuses a request because a field refers to a missing record, such as a deleted supplier. */
  missing: (fields: FieldMessages) =>
    new Refusal(404, 'NOT_FOUND', firstMessage(fields), { fields: { ...fields } }),
  signedOut: () => new Refusal(401, 'UNAUTHENTICATED', 'Sua sessão terminou. Entre de novo.'),
  forbidden: (message = 'Você não tem permissão para isso.') =>
    new Refusal(403, 'FORBIDDEN', message),
  conflict: (message: string, details?: ApiErrorDetails) =>
    new Refusal(409, 'CONFLICT', message, details),
  /** Refuses a request that is valid, but can't be carried out now, for example because a link has expired. */
  unprocessable: (message: string, details?: ApiErrorDetails) =>
    new Refusal(422, 'UNPROCESSABLE', message, details),
  unavailable: (message: string) => new Refusal(503, 'UNAVAILABLE', message),
};

/** Returns the message for the whole request, for pages that can't show messages at their fields. */
function firstMessage(fields: FieldMessages): string {
  const messages = Object.values(fields);
  return messages.length === 1 && messages[0] ? messages[0] : 'Confira os campos destacados.';
}
