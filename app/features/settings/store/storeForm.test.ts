import type { Company } from '@torvi/contracts';
import { expect, test } from 'vitest';
import { checkStore, type StoreForm, storeChanges, storeForm } from './storeForm.ts';

const company = {
  name: 'Maré',
  email: null,
  phone: '1133334444',
  whatsapp: '11988887777',
} as Company;

test.each<{ typed: Partial<StoreForm>; faults: object }>([
  { typed: { name: ' ' }, faults: { name: 'Informe o nome da loja' } },
  {
    typed: { document: '11222333000182' },
    faults: { document: 'CNPJ ou CPF inválido. Confira os números.' },
  },
  { typed: { phone: '+351912345678' }, faults: { phone: 'Só números do Brasil.' } },
  {
    typed: { zipCode: '0131010', phone: '119888877' },
    faults: { zipCode: 'O CEP tem 8 números.', phone: 'Informe o número com DDD.' },
  },
  { typed: { email: 'loja@' }, faults: { email: 'E-mail inválido' } },
  { typed: { document: '11222333000181', phone: '', zipCode: '01310100' }, faults: {} },
])('$typed', ({ typed, faults }) => {
  expect(checkStore({ ...storeForm(company), ...typed })).toEqual(faults);
});

test('only what changed is sent, in the form that the server keeps', () => {
  const typed = { ...storeForm(company), phone: '', email: ' Loja@Exemplo.com ', complement: ' ' };
  const known = { ...company, complement: null, whatsapp: '5511988887777' };
  expect(storeChanges(typed, known)).toMatchObject({
    phone: null,
    email: 'loja@exemplo.com',
    whatsapp: '11988887777',
  });
  expect(storeChanges(typed, known)).not.toHaveProperty('name');
  expect(storeChanges(typed, known)).not.toHaveProperty('complement');
});
