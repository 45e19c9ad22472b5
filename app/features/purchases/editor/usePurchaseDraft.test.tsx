// @vitest-environment happy-dom
import { QueryClient, QueryClientProvider } from '@tanstack/react-query';
import { act, renderHook } from '@testing-library/react';
import type { Purchase } from '@torvi/contracts';
import type { ReactNode } from 'react';
import { MemoryRouter } from 'react-router';
import { expect, test, vi } from 'vitest';
import { sampleItem, sampleLine } from '../shared/testing.ts';
import { usePurchaseDraft } from './usePurchaseDraft.ts';

// Fixes the day, so that the results don't depend on when the tests run.
vi.mock('#core/session/useToday.ts', () => ({ useToday: () => '2025-03-05' }));

const wrapper = ({ children }: { children: ReactNode }) => (
  <MemoryRouter>
    <QueryClientProvider client={new QueryClient()}>{children}</QueryClientProvider>
  </MemoryRouter>
);

test.each([true, false])(
  'a purchase read again as it was keeps its lines, which may be 500 to draw (editable: %s)',
  (edit) => {
    const installments = [{ dueDate: '2025-04-01', amountCents: 10_00, paid: false }];
    const purchase = { can: { edit }, items: [sampleItem], installments } as object as Purchase;
    // Collects the `lines` array of every render by identity. A size of 1 means that the same
    // array came back each time.
    const drawn = new Set<unknown>();
    const { rerender } = renderHook((now) => drawn.add(usePurchaseDraft(now).draft.lines), {
      initialProps: purchase,
      wrapper,
    });
    // The clone has equal content but new identities, so the effect in the hook runs `follow`
    // again.
    rerender(structuredClone(purchase));
    expect(drawn.size).toBe(1);
  },
);

test('what a colleague saves meanwhile comes beside what is being changed', () => {
  const [shirt, belt] = ['shirt', 'belt'].map((id) => ({ ...sampleItem, id }));
  const opened = { can: { edit: true }, installments: [], items: [shirt] } as object as Purchase;
  const { result, rerender } = renderHook(usePurchaseDraft, { initialProps: opened, wrapper });
  const [line] = result.current.draft.lines;
  if (!line) throw new Error('No line');
  act(() => {
    // Without its id, the added line counts as one that the server doesn't know.
    const { id, ...added } = sampleLine({ key: 'new' });
    result.current.change({
      lines: [{ ...line, quantity: 3 }, added],
    });
  });
  // The colleague changes the cost of the shirt and adds a belt, while the user has set the
  // quantity to 3. Both changes to the shirt survive, and the unsaved line comes after the saved
  // ones.
  const fresh = { ...opened, items: [{ ...shirt, unitCostCents: 5_00 }, belt] } as Purchase;
  rerender(fresh);
  expect(result.current.draft.lines).toMatchObject([
    { id: 'shirt', quantity: 3, unitCostCents: 5_00 },
    { id: 'belt' },
    { key: 'new' },
  ]);
});
