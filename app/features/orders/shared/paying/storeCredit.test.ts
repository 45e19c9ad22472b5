import { expect, test } from 'vitest';
import { creditUse } from './storeCredit.ts';

test.each([
  { balanceCents: 80_00, use: 'Usa R$ 50,00 do crédito que Ana tem na loja.' },
  {
    balanceCents: 30_00,
    use: 'Usa R$ 30,00 do crédito que Ana tem na loja. Os outros R$ 20,00 ficam no fiado.',
  },
  { balanceCents: -30_00, use: undefined },
])('a purchase of R$ 50,00 with $balanceCents cents on the account', ({ balanceCents, use }) => {
  expect(creditUse('Ana', balanceCents, 50_00)?.replaceAll('\u00a0', ' ')).toBe(use);
});
