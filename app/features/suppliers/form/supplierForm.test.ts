import { expect, test } from 'vitest';
import { checkSupplier, supplierToForm } from './supplierForm.ts';

const wrong = 'CNPJ ou CPF inválido. Confira os números.';

test.each([
  [{ name: '  ' }, { name: 'Informe o nome do fornecedor' }],
  [{ document: '1234567890' }, { document: 'Complete o CNPJ ou o CPF' }],
  [{ document: '1122233300018' }, { document: 'Complete o CNPJ ou o CPF' }],
  // A letter makes it a CNPJ, and yet it is as long as a CPF.
  [{ document: '5299822472A' }, { document: wrong }],
  [{ document: '00000000000000' }, { document: wrong }],
  [{ whatsapp: '1234567' }, { whatsapp: 'Telefone inválido. Use DDD e número.' }],
  // Numbers that companies have for the whole country.
  [{ phone: '40041234' }, {}],
  [{ email: 'vendas@' }, { email: 'E-mail inválido' }],
  [{ zipCode: '8801000' }, { zipCode: 'Informe o CEP com 8 números' }],
])('%o is answered with %o', (typed, faults) => {
  expect(checkSupplier({ ...supplierToForm(undefined, 'Ateliê'), ...typed })).toEqual(faults);
});
