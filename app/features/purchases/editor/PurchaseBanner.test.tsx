// @vitest-environment happy-dom
import { cleanup, render, screen } from '@testing-library/react';
import type { Purchase } from '@torvi/contracts';
import { afterEach, expect, test } from 'vitest';
import { sampleItem } from '../shared/testing.ts';
import { PurchaseBanner } from './PurchaseBanner.tsx';

afterEach(cleanup);

const removal = /Tire-as da compra, e as contas a pagar são atualizadas\.$/;
const refund = /Lance-o como receita fora do resultado\.$/;

// Ten pieces for R$ 100,00 were ordered, and seven have arrived.
test.each([
  { paidCents: 0, advice: removal },
  { paidCents: 70_00, advice: removal },
  { paidCents: 80_00, advice: refund },
  { paidCents: 100_00, advice: refund },
])(
  'with $paidCents cents paid, the advice on missing pieces ends with $advice',
  ({ paidCents, advice }) => {
    const purchase = {
      status: 'received',
      receiveProgress: 'partial',
      receivedAt: null,
      receivedByName: null,
      items: [{ ...sampleItem, quantity: 10, totalCents: 100_00, receivedQty: 7 }],
      payables: [
        { status: 'paid', amountCents: paidCents },
        { status: 'pending', amountCents: 100_00 - paidCents },
      ],
      can: { edit: true },
    } as unknown as Purchase;
    render(<PurchaseBanner purchase={purchase} timezone="America/Sao_Paulo" isEditable />);
    expect(screen.getByText(advice)).toBeDefined();
  },
);
