import { expect, test } from 'vitest';
import { checkSupplier, supplierToForm } from './supplierForm.ts';

const wrong = 'CNPJ ou CPF inválido. Confira os números.';

test.each([
  [{ name: '  ' }, { name: 'Informe o nome do fornecedor' }],
  [{ document: '1234567890' }, { document: 'Complete o CNPJ ou o CPF' }],
  [{ document: '1122233300018' }, { document: 'Complete o CNPJ ou o CPF' }],
  // A document with a letter must be a CNPJ, but this one has the length of a CPF.
  [{ document: '5299822472A' }, { document: wrong }],
  [{ document: '00000000000000' }, { document: wrong }],
  [{ whatsapp: '1234567' }, { whatsapp: 'Telefone inválido. Use DDD e número.' }],
  // Nationwide company numbers have no area code.
  [{ phone: '40041234' }, {}],
  [{ email: 'vendas@' }, { email: 'E-mail inválido' }],
  [{ zipCode: '8801000' }, { zipCode: 'Informe o CEP com 8 números' }],
])('%o is answered with %o', (typed, faults) => {
  expect(checkSupplier({ ...supplierToForm(undefined, 'Ateliê'), ...typed })).toEqual(faults);
});
