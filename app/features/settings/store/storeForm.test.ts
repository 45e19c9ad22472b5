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
  { typed: { phone: '+351912345678' }, faults: { phone: 'Só telefones do Brasil.' } },
  {
    typed: { zipCode: '0131010', phone: '119888877' },
    faults: { zipCode: 'O CEP tem 8 números.', phone: 'Telefone inválido. Use DDD e número.' },
  },
  { typed: { email: 'loja@' }, faults: { email: 'E-mail inválido' } },
  { typed: { document: '11222333000181', phone: '', zipCode: '01310100' }, faults: {} },
])('$typed', ({ typed, faults }) => {
  expect(checkStore({ ...storeForm(company), ...typed }, storeForm(company))).toEqual(faults);
});

test('only what changed is checked and sent, in the form that the server keeps', () => {
  // A stored number without area code would be invalid if it were typed now.
  const saved = storeForm({ ...company, whatsapp: '988887777' });
  const typed = { ...saved, phone: '', email: ' Loja@Exemplo.com ' };
  expect(checkStore(typed, saved)).toEqual({});
  expect(storeChanges(typed, saved)).toEqual({ phone: null, email: 'loja@exemplo.com' });
});
