import { expect, test } from 'vitest';
import { creditMethod, defaultPaymentMethods } from '../company/paymentSettings.ts';
import { accountRefusal } from './accountRefusal.ts';

const blocked = { allowCredit: false };
const limited = { creditLimitCents: 80_00 };
const unknown = { allowCredit: undefined, creditLimitCents: undefined };
const withoutFiado = defaultPaymentMethods.filter(({ type }) => type !== 'store_credit');

test.each<{
  who: string;
  customer?: object;
  balance?: number;
  fiado?: number;
  credit?: number;
  pix?: number;
  shop?: object;
  refusal?: string;
}>([
  { who: 'without a limit', fiado: 900_00 },
  { who: 'blocked', customer: blocked, fiado: 1, refusal: 'Ana Lima não pode comprar fiado.' },
  { who: 'blocked, but pays by Pix', customer: blocked, pix: 50_00 },
  { who: 'blocked, but with enough credit', customer: blocked, balance: 50_00, fiado: 50_00 },
  {
    who: 'blocked, with too little credit',
    customer: blocked,
    balance: 50_00,
    fiado: 50_01,
    refusal: 'Ana Lima não pode comprar fiado.',
  },
  { who: 'at the limit', customer: limited, balance: -30_00, fiado: 50_00, pix: 70_00 },
  {
    who: 'a cent over the limit',
    customer: limited,
    balance: -30_00,
    fiado: 50_01,
    refusal: 'Passa do limite de fiado de Ana Lima. Disponível: R$ 50,00.',
  },
  {
    who: 'whose limit was lowered',
    customer: limited,
    balance: -90_00,
    fiado: 1,
    refusal: 'Passa do limite de fiado de Ana Lima. Disponível: R$ 0,00.',
  },
  { who: 'with credit and debt', customer: limited, balance: 20_00, fiado: 80_00, credit: 20_00 },
  {
    who: 'with less credit than she spends',
    balance: 20_00,
    credit: 20_01,
    refusal: 'Ana Lima só tem R$ 20,00 de crédito na loja.',
  },
  { who: 'without credit', credit: 1, refusal: 'Ana Lima não tem mais crédito na loja.' },
  {
    who: 'served by a seller who may not sell on fiado',
    shop: { maySellOnFiado: false },
    fiado: 1,
    refusal: 'Você não tem permissão para vender fiado.',
  },
  {
    who: 'in a store without fiado',
    shop: { methods: withoutFiado },
    fiado: 1,
    refusal: 'Esta loja não vende fiado.',
  },
  { who: 'in such a store, with credit', shop: { methods: withoutFiado }, balance: 9, credit: 9 },
  { who: 'from a cart without credit settings', customer: unknown, fiado: 900_00 },
])(
  'a customer $who',
  ({ customer, balance = 0, fiado = 0, credit = 0, pix = 0, shop, refusal }) => {
    const payments = [
      { method: 'store_credit', methodId: 'fiado', amountCents: fiado },
      { method: 'store_credit', methodId: creditMethod.id, amountCents: credit },
      { method: 'pix', methodId: 'pix', amountCents: pix },
    ] as const;
    const ana = { name: 'Ana Lima', balanceCents: balance, allowCredit: true, ...customer };
    const store = { maySellOnFiado: true, methods: defaultPaymentMethods, ...shop };
    expect(accountRefusal({ customer: ana, payments, ...store })).toBe(refusal);
  },
);
