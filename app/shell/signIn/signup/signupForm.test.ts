// @vitest-environment happy-dom
import { act, renderHook } from '@testing-library/react';
import { expect, test } from 'vitest';
import { ApiError } from '#core/api/errors.ts';
import { useForm } from '#core/form/useForm.ts';
import { emptyOwner, emptyStore, showRefusal } from './signupForm.ts';

const refusal = (code: string, fields?: Record<string, string>) =>
  new ApiError(422, { code, message: 'Não deu', ...(fields && { details: { fields } }) });

test.each([
  {
    what: 'messages for fields',
    failure: refusal('CONFLICT', { storeName: 'Nome já usado', referral: 'Desconhecida' }),
    shown: [{ storeName: 'Nome já usado' }, {}],
    step: 1,
  },
  {
    what: 'a taken e-mail',
    failure: refusal('CONFLICT'),
    shown: [{}, { email: 'Não deu' }],
    step: 2,
  },
  {
    what: 'messages for fields that the form does not have',
    failure: refusal('VALIDATION', { referral: 'Desconhecida' }),
    shown: [{}, { '': 'Não deu' }],
    step: 2,
  },
])('$what: nothing the server says is lost', ({ failure, shown, step }) => {
  const { result } = renderHook(() => ({
    store: useForm(() => emptyStore),
    owner: useForm(() => emptyOwner),
  }));
  const { store, owner } = result.current;
  act(() => expect(showRefusal(failure, store, owner)).toBe(step));
  expect([result.current.store.errors, result.current.owner.errors]).toEqual(shown);
});
