import { CancelledError } from '@tanstack/react-query';
import type { ApiErrorDetails, ApiErrorEnvelope } from '@torvi/contracts';

export class ApiError extends Error {
  override name = 'ApiError';
  /** HTTP status. 0: the server could not be reached. */
  readonly status: number;
  readonly code: string;
  readonly details: ApiErrorDetails | undefined;
  readonly requestId: string | undefined;

  constructor(status: number, error: Partial<ApiErrorEnvelope['error']> & { message: string }) {
    super(error.message);
    this.status = status;
    this.code = error.code ?? 'INTERNAL';
    this.details = error.details;
    this.requestId = error.requestId;
  }

  /** Error messages by field path. Empty: the error concerns no single field. */
  get fields(): Record<string, string> {
    return this.details?.fields ?? {};
  }
}

/**
 * Failure of a request that got no answer, or only a proxy's. Whether the server has carried out the request is
 * unknown.
 */
export class LostAnswer extends ApiError {
  /** HTTP status with which a proxy rejected the last attempt. Undefined: no proxy did. */
  proxyStatus: number | undefined;
}

/** Failure of a write that is no longer retried. Whether the server has carried it out is unknown. */
export class UnknownOutcome extends LostAnswer {
  constructor(proxyStatus?: number) {
    super(0, { message: 'Sem resposta do servidor. Confira se foi salvo.' });
    this.proxyStatus = proxyStatus;
  }
}

const outOfReach = { message: 'Sem conexão com o servidor. Verifique sua internet.' };

export const noConnection = () => new LostAnswer(0, outOfReach);

/** Failure of a request that the app has ended, because no data came from the server for too long. */
export class ResponseTimeout extends LostAnswer {
  constructor() {
    super(0, outOfReach);
  }
}

/** Failure with a 4xx status that a proxy sent in the server's place. A retry would fail in the same way. */
export class RejectedByProxy extends LostAnswer {
  constructor(proxyStatus: number) {
    super(0, outOfReach);
    this.proxyStatus = proxyStatus;
  }
}

/** Tells whether the server refused the request. After any other failure, the request may have been carried out. */
export function isRefusal(error: unknown): boolean {
  return error instanceof ApiError && error.status >= 400 && error.status < 500;
}

/** Tells whether the request failed because somebody else changed the record first. */
export const isConflict = (error: unknown) => error instanceof ApiError && error.status === 409;

/** Errors thrown by browsers and React Query. Their messages are meant for developers. */
const browserErrors = [
  CancelledError,
  TypeError,
  RangeError,
  ReferenceError,
  SyntaxError,
  DOMException,
];

/** Returns the message to show for a failure. `otherwise` is used when the failure has no message for users. */
export function errorMessage(
  error: unknown,
  otherwise = 'Algo deu errado. Tente novamente.',
): string {
  const isWorded = error instanceof Error && !browserErrors.some((kind) => error instanceof kind);
  return (isWorded && error.message) || otherwise;
}

/** Failures that a screen already shows, so that no toast repeats them. */
export const shownOnScreen = new WeakSet<object>();

/**
 * Returns the message of a failure for the screen that shows it. Marks the failure as shown, so that no toast repeats
 * it.
 */
export function takeErrorMessage(failure: unknown, otherwise?: string): string {
  if (failure instanceof Error) shownOnScreen.add(failure);
  return errorMessage(failure, otherwise);
}

/** Returns the `error` of a failed response. Undefined: it has no error code of the API, as in a proxy's own error. */
export function envelopeError(body: unknown): ApiErrorEnvelope['error'] | undefined {
  const error = (body as Partial<ApiErrorEnvelope> | null | undefined)?.error;
  return /^[A-Z][A-Z\d_]*$/.test(String(error?.code)) ? error : undefined;
}
