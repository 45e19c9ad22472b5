// @vitest-environment happy-dom
import { QueryClientProvider } from '@tanstack/react-query';
import { act, cleanup, renderHook } from '@testing-library/react';
import type {
  InventoryCountDetail,
  InventoryCountItem,
  InventoryItemsFilter,
} from '@torvi/contracts';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { createQueryClient } from '#core/query/queryClient.ts';
import { useCount, useCountLines } from '../api/count.ts';
import { shownLine } from './counting.ts';
import { useCounting } from './useCounting.ts';

/** Counted quantities on the fake server, by line. The id of a line is also its barcode. */
let counted: Map<string, number>;
/** Times in seconds at which the app has loaded the counted lines. */
let loads: number[];
let isOffline: boolean;
/** Values that the user saw, from the latest change. */
let seen: object | undefined;
let openedAt: number;

const lineOf = (id: string) => ({ id, barcode: id, countedQty: counted.get(id) ?? null });

function countNow(items: object[]) {
  const netUnits = [...counted.values()].reduce((sum, qty) => sum + qty, 0);
  const summary = { countedItems: counted.size, netUnits };
  return { id: 'c', status: 'open', summary, items: { items, page: 1, pageSize: 500, total: 9 } };
}

async function answer(url: string, { method, body }: RequestInit) {
  const filter = new URL(url, location.origin).searchParams.get('filter');
  if (filter === 'counted') loads.push(Math.round((performance.now() - openedAt) / 1_000));
  if (isOffline) throw new TypeError('Failed to fetch');
  if (method === 'POST') {
    const { barcode, itemId = barcode, qty, ...others } = JSON.parse(String(body));
    [seen] = Object.values<object>(others.seen ?? {});
    counted.set(itemId, (counted.get(itemId) ?? 0) + qty);
    return Response.json({ item: lineOf(itemId), summary: countNow([]).summary });
  }
  // The list on the page has loaded only its first three lines.
  const ids = filter === 'counted' ? [...counted.keys()] : ['bags', 'caps', 'socks'];
  return Response.json(countNow(ids.map(lineOf)));
}

beforeEach(() => {
  vi.useFakeTimers();
  vi.stubGlobal('fetch', answer);
  counted = new Map();
  loads = [];
  isOffline = false;
});
afterEach(() => {
  cleanup();
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

const pass = (seconds: number) => act(() => vi.advanceTimersByTimeAsync(seconds * 1_000));

async function openPage() {
  const client = createQueryClient();
  const wrapper = ({ children }: { children: React.ReactNode }) => (
    <QueryClientProvider client={client}>{children}</QueryClientProvider>
  );
  const first = countNow([]) as unknown as InventoryCountDetail;
  const { result, rerender, unmount } = renderHook(
    (filter: InventoryItemsFilter) => {
      const count = useCount('c').data ?? first;
      const lines = useCountLines('c', { filter, q: '', next: () => undefined });
      return { lines: lines.data?.items ?? [], counting: useCounting(count) };
    },
    { wrapper, initialProps: 'all' },
  );
  await pass(0.1);
  openedAt = performance.now();
  const { counting } = result.current;
  /** Returns the quantities that the page shows: bags, caps and socks. */
  const shown = () =>
    result.current.lines.map((line: InventoryCountItem) => {
      return shownLine(line, counting.store.getState().lines[line.id]).countedQty;
    });
  async function scan(id: string) {
    void counting.scan(id, 1);
    await pass(0.1);
  }
  /** Opens a tab of the list, and waits until its lines are loaded. */
  async function openTab(filter: InventoryItemsFilter) {
    rerender(filter);
    await pass(0.1);
  }
  /** Presses "+" at the first line. */
  async function addPiece() {
    const [line] = result.current.lines;
    if (line) counting.step(line, 1);
    await pass(1);
  }
  return { scan, shown, openTab, addPiece, leave: unmount };
}

test('what a colleague counts appears while the user scans, and soon after the last scan', async () => {
  const { scan, shown, leave } = await openPage();
  counted.set('bags', 7);
  await scan('socks');
  expect(shown()).toEqual([7, null, 1]);

  // The lines were loaded a moment ago, so the next change appears 10 seconds later.
  counted.set('caps', 4);
  await scan('socks');
  await pass(9);
  expect(shown()).toEqual([7, null, 2]);
  await pass(1);
  expect(shown()).toEqual([7, 4, 2]);

  // The colleague takes a quantity back, and the connection fails when the lines are loaded.
  await pass(1);
  counted.delete('bags');
  await scan('socks');
  isOffline = true;
  await pass(10);
  isOffline = false;
  await pass(10);
  expect(shown()).toEqual([null, 4, 3]);
  expect(loads).toEqual([0, 10, 20, 30]);

  counted.set('bags', 7);
  await scan('socks');
  leave();
  await pass(60);
  expect(loads).toHaveLength(4);
});

test('a user who counts alone never loads the counted lines again', async () => {
  counted = new Map([
    ['bags', 2],
    ['shoes', 5],
  ]);
  const { scan } = await openPage();
  // Shoes and belts aren't in the loaded part of the list.
  for (const id of ['bags', 'caps', 'shoes', 'belts', 'belts', 'shoes', 'caps']) {
    await scan(id);
    await pass(3);
  }
  await pass(60);
  expect(loads).toEqual([]);
});

test('"+" is compared with the quantity on the screen, not with that of a tab loaded earlier', async () => {
  counted.set('bags', 1);
  const { openTab, addPiece } = await openPage();
  await openTab('diff');
  counted.set('bags', 7);
  await openTab('all');
  await addPiece();
  expect(seen).toEqual({ 'items.items.bags.countedQty': 7 });
});
