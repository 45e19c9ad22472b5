// @vitest-environment happy-dom
import { act, cleanup, renderHook } from '@testing-library/react';
import { useState } from 'react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { useForm } from '../form/useForm.ts';
import { type AddressWithCep, useAddressLookup } from './useAddressLookup.ts';
import { useCepField } from './useCepField.ts';

const empty = { zipCode: '', street: '', district: '', city: '', state: '' };
const paulista = {
  logradouro: 'Avenida Paulista',
  bairro: 'Bela Vista',
  localidade: 'São Paulo',
  uf: 'SP',
};
const goias = {
  logradouro: 'Avenida Goiás',
  bairro: 'Setor Central',
  localidade: 'Goiânia',
  uf: 'GO',
};

let answers: Map<string, (answer: object) => Promise<void>>;

beforeEach(() => {
  answers = new Map();
  vi.stubGlobal('fetch', (address: string) => {
    const cep = /\/ws\/(\d{8})\/json\/$/.exec(address)?.[1] ?? address;
    return new Promise<Response>((resolve) => {
      answers.set(cep, (answer) =>
        act(async () => {
          resolve(Response.json(answer));
          // Waits until the response body has been read.
          await new Promise((read) => setTimeout(read));
        }),
      );
    });
  });
});
afterEach(() => {
  cleanup();
  vi.unstubAllGlobals();
});

function openForm(emptiesFields = false) {
  const { result, rerender } = renderHook(
    ({ isOpen }) => {
      const [address, setAddress] = useState(empty);
      return {
        address,
        setAddress,
        lookUp: useAddressLookup(setAddress, { isOpen, emptiesFields }),
      };
    },
    { initialProps: { isOpen: true } },
  );
  return {
    address: () => result.current.address,
    type(changed: Partial<typeof empty>) {
      const address = { ...result.current.address, ...changed };
      act(() => {
        result.current.setAddress(address);
        if (changed.zipCode !== undefined) result.current.lookUp(address);
      });
    },
    reopen() {
      rerender({ isOpen: false });
      rerender({ isOpen: true });
    },
  };
}

test.each([
  { late: 'after the right one', order: ['74015010', '01310100'] },
  { late: 'before the right one', order: ['01310100', '74015010'] },
])('the answer to a CEP that was corrected since, $late, is left out', async ({ order }) => {
  const form = openForm();
  form.type({ zipCode: '0131010' });
  expect(answers.size).toBe(0);
  form.type({ zipCode: '01310100' });
  form.type({ zipCode: '74015010' });
  for (const cep of order) await answers.get(cep)?.(cep === '74015010' ? goias : paulista);

  expect(form.address()).toEqual({
    zipCode: '74015010',
    street: 'Avenida Goiás',
    district: 'Setor Central',
    city: 'Goiânia',
    state: 'GO',
  });
});

test('an answer to an earlier opening counts no more', async () => {
  const form = openForm();
  form.type({ zipCode: '01310100' });
  form.reopen();
  await answers.get('01310100')?.(paulista);
  expect(form.address()).toEqual({ ...empty, zipCode: '01310100' });
});

test('what was typed stays, and so does everything when the CEP is unknown', async () => {
  const form = openForm();
  form.type({ zipCode: '01310100' });
  form.type({ street: 'Av. Paulista, fundos' });
  await answers.get('01310100')?.(paulista);
  expect(form.address()).toMatchObject({ street: 'Av. Paulista, fundos', city: 'São Paulo' });

  form.type({ zipCode: '99999999' });
  await answers.get('99999999')?.({ erro: 'true', logradouro: '' });
  expect(form.address()).toMatchObject({ street: 'Av. Paulista, fundos', city: 'São Paulo' });
});

/** Address of a town with a single CEP: the service returns neither street nor district. */
const lajinha = { logradouro: '', bairro: '', localidade: 'Lajinha', uf: 'MG' };

test.each([
  { from: { city: 'São Paulo', state: 'SP' }, street: '' },
  { from: { city: 'LAJINHA', state: 'MG' }, street: 'Rua A' },
  { from: { city: '', state: '' }, street: 'Rua A' },
  { from: { city: 'Lajinha', state: 'MG' }, emptiesFields: true, street: '' },
])('moving from $from.city to a small town leaves "$street"', async (move) => {
  const { from, emptiesFields, street } = move;
  const form = openForm(emptiesFields);
  form.type({ street: 'Rua A', ...from });
  form.type({ zipCode: '36940000' });
  await answers.get('36940000')?.(lajinha);
  expect(form.address()).toMatchObject({ street, city: 'Lajinha', state: 'MG' });
});

test('only a CEP that the address does not belong to is looked up', async () => {
  const saved: AddressWithCep = {
    zipCode: '01310100',
    street: 'Av. Paulista, galeria',
    district: 'Bela Vista',
    city: 'São Paulo',
    state: 'SP',
  };
  const { result } = renderHook(() => {
    const form = useForm(() => saved);
    return { form, cep: useCepField(form, () => {}) };
  });
  const asks = (...typed: string[]) => {
    answers.clear();
    for (const cep of typed) act(() => result.current.cep.change(cep));
    return [...answers.keys()];
  };
  const retyped = ['0131010', '01310100'];

  act(() => result.current.form.set({ street: 'Av. Paulista, fundos' }));
  expect(asks(...retyped)).toEqual([]);
  expect(asks('74015010')).toEqual(['74015010']);
  await answers.get('74015010')?.(goias);
  expect(result.current.form.values.city).toBe('Goiânia');
  expect(asks('7401501', '74015010')).toEqual([]);

  act(() => result.current.form.restart(saved));
  expect(asks(...retyped)).toEqual([]);
  expect(result.current.form.values).toEqual(saved);

  // The changes are discarded before the response arrives.
  expect(asks('74015010')).toEqual(['74015010']);
  act(() => result.current.form.restart(saved));
  await answers.get('74015010')?.(goias);
  expect(result.current.form.values).toEqual(saved);
  expect(asks('74015010')).toEqual(['74015010']);
});
