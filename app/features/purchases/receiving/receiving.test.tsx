// @vitest-environment happy-dom
import { QueryClientProvider } from '@tanstack/react-query';
import { act, cleanup, render, renderHook, screen, waitFor } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import type { Purchase, PurchaseItem } from '@torvi/contracts';
import { connectToastOutlet, loadSheets } from '@torvi/ui';
import { afterEach, expect, test, vi } from 'vitest';
import { createQueryClient } from '#core/query/queryClient.ts';
import { sampleItem } from '../shared/testing.ts';
import { ReceiveGoodsSheet } from './ReceiveGoodsSheet.tsx';
import { arrivedOf, planReceipt, receiptMessage, zeroArrivalQuantities } from './receipt.ts';
import { useArrived } from './useArrived.ts';

afterEach(() => {
  cleanup();
  vi.unstubAllGlobals();
});

const item = (id: string, changes: Partial<PurchaseItem>): PurchaseItem => ({
  ...sampleItem,
  needsLink: false,
  id,
  ...changes,
});
const trousers = item('trousers', { quantity: 10, receivedQty: 2, landedUnitCostCents: 40_00 });
const lace = item('lace', { quantity: 2.5, unit: 'm', landedUnitCostCents: 3_33 });
const unlinked = item('unlinked', { quantity: 4, needsLink: true });
const items = [trousers, lace, unlinked];
const pieces = (quantity: number) => ({ quantity, unit: 'un' });
const metres = { quantity: 2.5, unit: 'm' };

test.each([
  {
    what: 'the whole purchase',
    items: [lace],
    arrived: {},
    plan: { entering: [metres], enteringCents: 8_32, missing: [] },
  },
  {
    what: 'everything that can arrive',
    arrived: {},
    plan: { entering: [pieces(8), metres], enteringCents: 328_33, missing: [pieces(4)] },
  },
  {
    what: 'a part',
    arrived: { trousers: 5, lace: 0 },
    plan: { entering: [pieces(3)], enteringCents: 120_00, missing: [pieces(9), metres] },
  },
  {
    what: 'nothing',
    arrived: zeroArrivalQuantities(items),
    plan: { entering: [], enteringCents: 0, missing: [pieces(12), metres] },
  },
])('a receipt of $what', ({ items: bought = items, arrived, plan }) => {
  expect(planReceipt({ items: bought, totalCents: 8_32 }, arrived)).toEqual(plan);
});

test('what was received elsewhere meanwhile is never taken back, nor is more received than bought', () => {
  expect(arrivedOf({ ...trousers, receivedQty: 8 }, { trousers: 2 })).toBe(8);
  expect(arrivedOf(trousers, { trousers: 12 })).toBe(10);
});

test('a receipt that brought less than it was to is not told as one that did', () => {
  const purchase = { items: [lace, { ...trousers, productName: 'Calça', entersStock: false }] };
  const result = { purchase: purchase as Purchase, received: [], payablesCreated: 0 };
  expect(receiptMessage(result, []).title).toBe('Recebimento encerrado');
  expect(receiptMessage(result, [pieces(4)])).toMatchObject({
    isNews: false,
    title: 'Nenhuma peça nova entrou',
  });
  const some = { ...result, received: [{ itemId: 'lace', quantity: 2.5 }], payablesCreated: 2 };
  expect(receiptMessage(some, [pieces(4)])).toMatchObject({
    isNews: false,
    title: 'Só 2,5 m recebidos',
  });
  expect(receiptMessage(some, [metres])).toEqual({
    isNews: true,
    title: '2,5 m recebidos',
    description: '2 contas a pagar lançadas em Finanças.',
  });
  const uncounted = { ...result, received: [{ itemId: 'trousers', quantity: 3 }] };
  expect(receiptMessage(uncounted, [pieces(3)])).toEqual({
    isNews: true,
    title: '3 peças recebidas',
    description: 'Sem controle de estoque: Calça.',
  });
});

test('a part is received, and what will never come is given up with it', async () => {
  const purchase = { id: 'purchase', status: 'ordered', items } as Purchase;
  const result = { purchase, received: [{ itemId: 'trousers', quantity: 3 }], payablesCreated: 0 };
  const sent: unknown[] = [];
  vi.stubGlobal('fetch', async (_url: string, { body }: RequestInit) => {
    sent.push(JSON.parse(String(body)));
    return Response.json(result);
  });
  connectToastOutlet({ show: () => {}, dismiss: () => {} });
  await loadSheets();
  const onReceived = vi.fn();
  render(
    <QueryClientProvider client={createQueryClient()}>
      <ReceiveGoodsSheet open onOpenChange={() => {}} purchase={purchase} onReceived={onReceived} />
    </QueryClientProvider>,
  );

  const button = (name: string) => screen.getByRole('button', { name });
  await userEvent.click(await screen.findByRole('button', { name: 'Zerar' }));
  expect(button('Nada a receber').matches('[aria-disabled=true]')).toBe(true);
  const [arrived] = screen.getAllByRole('textbox', { name: /^Recebido de/ });
  if (!arrived) throw new Error('No field');
  await userEvent.clear(arrived);
  await userEvent.type(arrived, '5');
  await userEvent.click(screen.getByRole('switch'));
  await userEvent.click(button('Receber 3 peças'));

  await waitFor(() => expect(onReceived).toHaveBeenCalledWith(result));
  const lines = [
    { itemId: 'trousers', receivedQty: 5 },
    { itemId: 'lace', receivedQty: 0 },
    { itemId: 'unlinked', receivedQty: 0 },
  ];
  const seen = { '/purchases/purchase': { 'items.trousers.receivedQty': 2 } };
  expect(sent).toEqual([{ items: lines, finish: true, seen }]);
});

test('a typed quantity stays on the device until some of its item is received, also by somebody else', () => {
  const open = (goods: PurchaseItem[]) =>
    renderHook(() => useArrived({ id: 'purchase', items: goods } as Purchase)).result;
  const sheet = open([trousers, lace]);
  act(() => sheet.current.setOne('trousers', 7));
  expect(open([trousers, lace]).current.arrived).toEqual({ trousers: 7 });
  act(() => sheet.current.keep(zeroArrivalQuantities([trousers, lace])));
  expect(open([trousers, lace]).current.arrived).toEqual({ trousers: 0, lace: 0 });

  act(() => sheet.current.setOne('trousers', 7));
  const received = { ...trousers, receivedQty: 4 };
  expect(open([received, lace]).current.arrived).toEqual({ lace: 0 });
});

test('typed pieces come on top of those that a colleague receives meanwhile', () => {
  const show = (receivedQty: number) => ({ id: 'purchase', items: [{ ...trousers, receivedQty }] });
  const { result, rerender } = renderHook((purchase) => useArrived(purchase as Purchase), {
    initialProps: show(0),
  });
  act(() => result.current.keep({ trousers: 4 }));
  rerender(show(3));
  expect(result.current).toMatchObject({
    arrived: { trousers: 7 },
    receivedAtInput: { trousers: 0 },
  });
  act(() => result.current.setOne('trousers', 8));
  expect(result.current).toMatchObject({
    arrived: { trousers: 8 },
    receivedAtInput: { trousers: 3 },
  });

  // The user's own receipt was booked, although its answer hasn't come.
  act(() => result.current.markSent(true));
  rerender(show(8));
  expect(result.current.arrived).toEqual({ trousers: 8 });
});
