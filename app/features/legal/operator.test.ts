/*
 * Checks how a company is named within a sentence when none, one or all of its details are known.
 */
import { expect, test } from 'vitest';
import { companyIdentityText } from './operator.ts';

const nobody = { name: '', cnpj: '', address: '' };
/**
 * The address ends in a period and a space on purpose: `companyIdentityText` strips both, so the
 * expected texts end in "Recife/PE". The period of "Ltda." stays, because names aren't trimmed
 * this way.
 */
const all = { name: 'Boa Loja Ltda.', cnpj: '11222333000181', address: 'Rua A, 10, Recife/PE. ' };

test.each([
  { known: 'nothing', operator: nobody, identity: '' },
  { known: 'the name', operator: { ...nobody, name: all.name }, identity: 'Boa Loja Ltda.' },
  {
    known: 'the CNPJ',
    operator: { ...nobody, cnpj: all.cnpj },
    identity: 'empresa inscrita no CNPJ 11.222.333/0001-81',
  },
  {
    known: 'the address',
    operator: { ...nobody, address: all.address },
    identity: 'empresa com sede em Rua A, 10, Recife/PE',
  },
  {
    known: 'everything',
    operator: all,
    identity: 'Boa Loja Ltda., CNPJ 11.222.333/0001-81, com sede em Rua A, 10, Recife/PE',
  },
])('names an operator of whom $known is known', ({ operator, identity }) => {
  expect(companyIdentityText(operator)).toBe(identity);
});
