import { expect, test } from 'vitest';
import { ApiError } from '#core/api/errors.ts';
import { refusedSignup } from './signupForm.ts';

const refusal = (code: string, fields?: Record<string, string>) =>
  new ApiError(422, { code, message: 'Não deu', ...(fields && { details: { fields } }) });

test.each([
  {
    what: 'messages for fields',
    failure: refusal('CONFLICT', { storeName: 'Nome já usado', referral: 'Desconhecida' }),
    shown: { storeName: 'Nome já usado' },
  },
  { what: 'a taken e-mail', failure: refusal('CONFLICT'), shown: { email: 'Não deu' } },
  {
    what: 'messages for fields that the form does not have',
    failure: refusal('VALIDATION', { referral: 'Desconhecida' }),
    shown: { form: 'Não deu' },
  },
])('$what: nothing the server says is lost', ({ failure, shown }) => {
  expect(refusedSignup(failure)).toEqual(shown);
});
