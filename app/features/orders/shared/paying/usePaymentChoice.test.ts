// @vitest-environment happy-dom
import { act, renderHook } from '@testing-library/react';
import type { Order } from '@torvi/contracts';
import { expect, test, vi } from 'vitest';
import { amountDue } from '../orderFacts.ts';
import { anOrder } from '../testing.ts';
import { usePaymentChoice } from './usePaymentChoice.ts';

vi.mock('#core/session/usePermission.ts', () => ({ usePermission: () => true }));
vi.mock('#core/session/AuthProvider.tsx', () => {
  const methods = [{ id: 'cash', type: 'cash', enabled: true }];
  return { useMe: () => ({ company: { settings: { payment: { methods } } } }) };
});

const ordered = anOrder({ totalCents: 50_00, paidCents: 0, creditCents: 20_00, customerId: 'ana' });

/** Opens the form for an order of R$ 50,00, whose customer has R$ 20,00 of credit unless `facts` differ. */
function openForm(facts: Partial<Order> = {}) {
  const opened = { ...ordered, ...facts };
  const form = renderHook((order: Order) => usePaymentChoice(order, amountDue), {
    initialProps: opened,
  });
  const current = () => form.result.current;
  return {
    current,
    chooseCash: () => act(() => current().picker.onChange('cash')),
    switchCredit: (isOn: boolean) =>
      act(() => {
        const { credit } = current();
        if (credit) credit.onCheckedChange(isOn);
      }),
    colleagueChanges: (changes: Partial<Order>) => form.rerender({ ...opened, ...changes }),
  };
}

test.each<{ change: string; changes: Partial<Order>; restCents: number }>([
  { change: 'adds freight', changes: { totalCents: 65_00 }, restCents: 45_00 },
  { change: 'takes a payment', changes: { paidCents: 10_00 }, restCents: 20_00 },
  { change: 'uses up the credit', changes: { creditCents: 0 }, restCents: 30_00 },
  { change: 'gives her more credit', changes: { creditCents: 40_00 }, restCents: 30_00 },
])('she pays what she was told, though a colleague $change', ({ changes, restCents }) => {
  const { current, chooseCash, switchCredit, colleagueChanges } = openForm();
  switchCredit(true);
  chooseCash();
  colleagueChanges(changes);
  act(() => current().fields.onReceivedChange(100_00));
  expect(current()).toMatchObject({
    recordAtInput: ordered,
    restCents,
    changeCents: 70_00,
    payments: [
      { method: 'store_credit', amountCents: 20_00 },
      { method: 'cash', amountCents: 30_00 },
    ],
  });

  // What the user does next is based on the current order.
  switchCredit(false);
  const dueCents = amountDue({ ...ordered, ...changes });
  expect(current()).toMatchObject({ recordAtInput: changes, amountCents: dueCents });
});

test('until a payment method is chosen, the amount follows the order', () => {
  const { current, chooseCash, colleagueChanges } = openForm();
  colleagueChanges({ totalCents: 65_00 });
  chooseCash();
  expect(current().payments).toMatchObject([{ method: 'cash', amountCents: 65_00 }]);
});

test('credit alone pays what she was told, too', () => {
  const { current, switchCredit, colleagueChanges } = openForm({ creditCents: 100_00 });
  switchCredit(true);
  colleagueChanges({ totalCents: 65_00 });
  expect(current().payments).toMatchObject([{ method: 'store_credit', amountCents: 50_00 }]);
});
