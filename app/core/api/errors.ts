import { CancelledError } from '@tanstack/react-query';
import type { ApiErrorDetails, ApiErrorEnvelope } from '@torvi/contracts';

/** The failure of any API call. */
export class ApiError extends Error {
  override name = 'ApiError';
  /** The HTTP status, or 0 when the server was out of reach. */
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

  /** Messages by field path, empty when the failure names no fields. */
  get fields(): Record<string, string> {
    return this.details?.fields ?? {};
  }
}

/** No answer of the server itself: nobody knows whether it has done what it was asked. */
export class LostAnswer extends ApiError {}

/** Nobody knows whether it was done, and nobody asks any more: the user has left, or it took too long. */
export class UnknownOutcome extends LostAnswer {
  constructor() {
    super(0, { message: 'Sem resposta do servidor. Confira se foi salvo.' });
  }
}

const outOfReach = { message: 'Sem conexão com o servidor. Verifique sua internet.' };

export const noConnection = () => new LostAnswer(0, outOfReach);

/** Something on the way said no in the server's place, and would say it again. */
export class RejectedByProxy extends LostAnswer {
  constructor() {
    super(0, outOfReach);
  }
}

/** The server said no. After any other failure it may have done what it was asked. */
export function isRefusal(error: unknown): boolean {
  return error instanceof ApiError && error.status >= 400 && error.status < 500;
}

/** The record is no longer what the call took it for: somebody else was faster. */
export const isConflict = (error: unknown) => error instanceof ApiError && error.status === 409;

/** What browsers and the cache throw by themselves, worded for developers. */
const browserErrors = [
  CancelledError,
  TypeError,
  RangeError,
  ReferenceError,
  SyntaxError,
  DOMException,
];

/** The text shown for any failure. `otherwise` stands in where the failure carries none for the user. */
export function errorMessage(
  error: unknown,
  otherwise = 'Algo deu errado. Tente novamente.',
): string {
  const isWorded = error instanceof Error && !browserErrors.some((kind) => error instanceof kind);
  return (isWorded && error.message) || otherwise;
}

/** Failures that their screen has told: no toast tells them once more. */
export const shownOnScreen = new WeakSet<object>();

/** The text of a failure, for whoever shows it now. */
export function takeErrorMessage(failure: unknown, otherwise?: string): string {
  if (failure instanceof Error) shownOnScreen.add(failure);
  return errorMessage(failure, otherwise);
}

/** The `error` of a failed answer, or nothing when it names no code of the API, as a gateway's own doesn't. */
export function envelopeError(body: unknown): ApiErrorEnvelope['error'] | undefined {
  const error = (body as Partial<ApiErrorEnvelope> | null | undefined)?.error;
  return /^[A-Z][A-Z\d_]*$/.test(String(error?.code)) ? error : undefined;
}
