/*
 * Checks two pure functions of the overview: which notice follows a failed AI analysis, and where
 * the stock link leads for given counts.
 */
import { expect, test } from 'vitest';
import { ApiError } from '#core/api/errors.ts';
import { coverageLink } from './analyses/coverageLink.ts';
import { generateNotice } from './generateNotice.ts';

/**
 * The message is the same for every code, so a test shows whether the notice keeps it or replaces
 * it.
 */
const refusal = (status: number, code: string) => new ApiError(status, { code, message: 'Não dá' });
/**
 * Must equal the text in generateNotice exactly. It replaces the message of the RATE_LIMITED
 * error.
 */
const wait = 'Você já pediu várias análises agora há pouco. Tente de novo em alguns minutos.';

test.each([
  { what: 'too few sales', error: refusal(422, 'UNPROCESSABLE'), tone: 'info', text: 'Não dá' },
  { what: 'too many requests', error: refusal(429, 'RATE_LIMITED'), tone: 'info', text: wait },
  { what: 'a service that is down', error: refusal(503, 'X'), tone: 'warning', text: 'Não dá' },
  {
    what: 'a fault of the app',
    error: new TypeError('x is undefined'),
    tone: 'warning',
    text: 'Não foi possível gerar a análise agora. Tente de novo em instantes.',
  },
])('after $what the notice is of the tone $tone', ({ error, tone, text }) => {
  expect(generateNotice(error)).toEqual({ tone, text });
});

/**
 * Has nothing sold out or about to be, so each case adds just the urgent counts it needs.
 */
const counts = { ruptura: 0, critico: 0, atencao: 4, ok: 9, excesso: 1 };

// The first case has both urgent statuses, which proves that ruptura takes precedence over
// critico.
test.each([
  { has: 'sold out', counts: { ...counts, ruptura: 1, critico: 2 }, query: '&filtro=ruptura' },
  { has: 'about to be', counts: { ...counts, critico: 2 }, query: '&filtro=critico' },
  { has: 'enough for now', counts, query: '' },
])('with goods $has the stock opens at "$query"', ({ counts, query }) => {
  expect(coverageLink(counts)).toEqual({
    to: `/inteligencia?aba=estoque${query}`,
    cta: query ? 'Ver o que repor' : 'Ver o estoque',
  });
});
