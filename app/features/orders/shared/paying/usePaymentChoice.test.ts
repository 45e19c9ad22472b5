// @vitest-environment happy-dom
import { act, renderHook } from '@testing-library/react';
import { changedMeanwhileCode, type Order } from '@torvi/contracts';
import { expect, test, vi } from 'vitest';
import { ApiError } from '#core/api/errors.ts';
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
    type: (cents: number) => act(() => current().setAmountCents(cents)),
    serverRefuses: (code = 'UNPROCESSABLE') =>
      act(() => current().noteFailure(new ApiError(422, { code, message: 'Recusado' }))),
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

test('a typed amount is based on the order at the time of typing, and stays after a refusal', () => {
  const { current, type, chooseCash, colleagueChanges, serverRefuses } = openForm();
  type(25_00);
  colleagueChanges({ paidCents: 25_00 });
  chooseCash();
  expect(current().recordAtInput).toEqual(ordered);
  serverRefuses(changedMeanwhileCode);
  expect(current().payments).toMatchObject([{ method: 'cash', amountCents: 25_00 }]);
});

test.each<{ change: string; changes: Partial<Order>; offer: string | undefined }>([
  {
    change: 'lowers the freight',
    changes: { totalCents: 45_00 },
    offer: 'Usar R$ 45,00 de crédito',
  },
  { change: 'takes a part', changes: { paidCents: 40_00 }, offer: 'Usar R$ 10,00 de crédito' },
  { change: 'takes everything', changes: { paidCents: 50_00 }, offer: undefined },
  {
    change: 'uses some credit',
    changes: { creditCents: 30_00 },
    offer: 'Usar R$ 30,00 de crédito',
  },
  { change: 'uses up the credit', changes: { creditCents: 0 }, offer: undefined },
])('refused credit is offered at its new amount after a colleague $change', (row) => {
  const { current, switchCredit, colleagueChanges, serverRefuses } = openForm({
    creditCents: 80_00,
  });
  switchCredit(true);
  // The changed order may be loaded only after the refusal.
  serverRefuses();
  expect(current().creditPaysAll).toBe(true);
  colleagueChanges(row.changes);
  const { credit, payments, amountCents } = current();
  expect(credit || {}).toMatchObject(row.offer ? { title: row.offer, checked: false } : {});
  expect(Boolean(credit)).toBe(row.offer !== undefined);
  expect(payments).toEqual([]);
  expect(amountCents).toBe(amountDue({ ...ordered, ...row.changes }));
});

test('refused credit is cleared together with the amount and the payment method beside it', () => {
  const { current, switchCredit, type, chooseCash, colleagueChanges, serverRefuses } = openForm();
  switchCredit(true);
  type(10_00);
  chooseCash();
  colleagueChanges({ creditCents: 5_00 });
  serverRefuses();
  expect(current()).toMatchObject({ amountCents: 50_00, method: undefined, usedCreditCents: 0 });
});

test('a refused payment can be sent again as it is, unless the order has changed', () => {
  const { current, switchCredit, chooseCash, colleagueChanges, serverRefuses } = openForm();
  switchCredit(true);
  chooseCash();
  const { payments } = current();
  serverRefuses();
  expect(current().payments).toEqual(payments);
  colleagueChanges({ totalCents: 65_00 });
  expect(current()).toMatchObject({ payments: [], amountCents: 65_00 });
});

test('after a refusal, the old amount can not be sent before the changed order is loaded', () => {
  const { current, chooseCash, colleagueChanges, serverRefuses } = openForm();
  chooseCash();
  serverRefuses(changedMeanwhileCode);
  chooseCash();
  expect(current().missing).toBe('Atualizando o valor…');
  colleagueChanges({ paidCents: 30_00 });
  expect(current()).toMatchObject({ missing: false, amountCents: 20_00 });
});

test('a refusal no longer matters once another payment method is chosen', () => {
  const { current, chooseCash, colleagueChanges, serverRefuses } = openForm();
  chooseCash();
  serverRefuses();
  chooseCash();
  colleagueChanges({ totalCents: 65_00 });
  expect(current().payments).toMatchObject([{ method: 'cash', amountCents: 50_00 }]);
});
