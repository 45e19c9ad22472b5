import { ApiError, envelopeError, LostAnswer, noConnection } from './errors.ts';
import { learnFrom } from './headers.ts';

/**
 * Calls the server. There are three ends: its answer, its refusal, which fails with an `ApiError`, and a
 * `LostAnswer`, after which nobody knows whether it has done what it was asked.
 */
export async function reach<Answer>(
  url: string,
  init: RequestInit,
  read: (response: Response) => Promise<Answer>,
  otherwise = 'Erro inesperado. Tente novamente.',
): Promise<Answer> {
  try {
    const response = await fetch(url, { ...init, credentials: 'include' });
    const { ok, status, headers } = response;
    if (ok || status === 304) {
      const answer = await read(response);
      learnFrom(headers);
      return answer;
    }
    const told = envelopeError(await response.json().catch(() => undefined));
    if (told) learnFrom(headers);
    // What stands before the server answers for it while that one starts anew.
    throw new (told || status < 500 ? ApiError : LostAnswer)(
      status,
      told ?? { message: otherwise },
    );
  } catch (failure) {
    if (failure instanceof ApiError || init.signal?.aborted) throw failure;
    // It may also break while the answer is on its way.
    throw noConnection();
  }
}
