// @vitest-environment happy-dom
import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import type { PurchaseStatus } from '@torvi/contracts';
import { afterEach, expect, test, vi } from 'vitest';
import { SupplierPaymentCard } from './SupplierPaymentCard.tsx';

afterEach(cleanup);

const paid = { key: 'a', dueDate: '2025-03-01', amountCents: 40_00, paid: true };
const open = { key: 'b', dueDate: '2025-04-01', amountCents: 60_00, paid: false };

// The total of 90_00 doesn't match the 100_00 of both installments, so the button to split
// appears. A draft ignores the paid flag: 90_00 / 2 = 45_00 each. In the other statuses, the paid
// 40_00 stays and the open installment gets 90_00 - 40_00 = 50_00. A single paid installment
// leaves nothing to split.
test.each<[PurchaseStatus, (typeof paid)[], number[] | undefined]>([
  ['draft', [paid, open], [45_00, 45_00]],
  ['ordered', [paid, open], [40_00, 50_00]],
  ['received', [paid, open], [40_00, 50_00]],
  ['ordered', [paid], undefined],
])(
  'a purchase that is %s and now costs R$ 90 splits %j as %j',
  (status, installments, expected) => {
    const onChange = vi.fn();
    const draft = { paymentMethod: '', installments, planTerm: null, issueDate: '' } as const;
    render(
      <SupplierPaymentCard
        draft={draft}
        totalCents={90_00}
        todayKey="2025-03-05"
        editable
        status={status}
        onChange={onChange}
      />,
    );
    const split = screen.queryByRole('button', { name: /^Dividir/ });
    if (split) fireEvent.click(split);
    // Without a button, onChange isn't called, so lastCall is undefined and the optional chain
    // yields undefined, as the last case expects.
    const amounts = onChange.mock.lastCall?.[0].installments.map(
      ({ amountCents }: typeof paid) => amountCents,
    );
    expect(amounts).toEqual(expected);
  },
);
