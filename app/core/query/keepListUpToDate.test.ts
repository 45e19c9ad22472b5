// @vitest-environment happy-dom
import { QueryObserver } from '@tanstack/react-query';
import { afterEach, beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { refreshAfterWrite } from './changedBy.ts';
import { keepListUpToDate } from './keepListUpToDate.ts';
import { createQueryClient } from './queryClient.ts';

const seconds = (count: number) => vi.advanceTimersByTimeAsync(count * 1_000);
const readPrice = vi.fn<() => Promise<number>>();
const list = { queryKey: ['products', 'pos'], queryFn: readPrice };
let price: number;
let client: ReturnType<typeof createQueryClient>;
let end: () => void;

function look(visibilityState: DocumentVisibilityState) {
  vi.spyOn(document, 'visibilityState', 'get').mockReturnValue(visibilityState);
  document.dispatchEvent(new Event('visibilitychange'));
}

beforeEach(async () => {
  vi.useFakeTimers();
  price = 59_00;
  readPrice.mockReset().mockImplementation(async () => price);
  client = createQueryClient();
  end = keepListUpToDate(client, list);
  await seconds(10);
  expect(readPrice).toHaveBeenCalledOnce();
});
afterEach(() => {
  end();
  vi.restoreAllMocks();
  vi.useRealTimers();
});

const atHand = () => client.getQueryData(list.queryKey);

test('what was changed here is at hand soon, and at once when the page is put away', async () => {
  price = 65_00;
  refreshAfterWrite(client, ['products']);
  await seconds(2);
  expect(atHand()).toBe(65_00);

  price = 69_00;
  refreshAfterWrite(client, ['products']);
  look('hidden');
  await seconds(0);
  expect(atHand()).toBe(69_00);

  // A slow server may answer a write only when the page is already hidden.
  price = 72_00;
  refreshAfterWrite(client, ['products']);
  await seconds(2);
  expect(atHand()).toBe(72_00);
});

test.each([
  { where: 'at hand', opens: false },
  { where: 'on a screen that opens meanwhile', opens: true },
])('an answer that is older than a change is not the last word $where', async ({ opens }) => {
  readPrice.mockReturnValueOnce(new Promise((answer) => setTimeout(answer, 3_000, 59_00)));
  refreshAfterWrite(client, ['products']);
  await seconds(2);
  price = 65_00;
  refreshAfterWrite(client, ['products']);
  if (opens)
    onTestFinished(new QueryObserver(client, { ...list, staleTime: 60_000 }).subscribe(() => {}));
  await seconds(5);
  expect(atHand()).toBe(65_00);
});

test.each([
  { clock: 'a clock that goes right', jumpMs: 0 },
  { clock: 'a clock that was put back', jumpMs: -3_600_000 },
])('what nobody told is read after a minute out of sight, by $clock', async ({ jumpMs }) => {
  look('hidden');
  await seconds(60);
  price = 65_00;
  expect(readPrice).toHaveBeenCalledOnce();
  vi.setSystemTime(Date.now() + jumpMs);
  look('visible');
  await seconds(1);
  expect(atHand()).toBe(65_00);
});

test('what could not be read is, once the connection is there', async () => {
  readPrice.mockRejectedValue(new Error('Sem conexão'));
  refreshAfterWrite(client, ['products']);
  await seconds(10);
  expect(readPrice).toHaveBeenCalledTimes(2);
  price = 65_00;
  readPrice.mockImplementation(async () => price);
  dispatchEvent(new Event('online'));
  await seconds(2);
  expect(atHand()).toBe(65_00);
});

test('a busy shop has it read five times a minute at most, and not while somebody types', async () => {
  await seconds(60);
  readPrice.mockClear();
  for (let second = 0; second < 60; second++) {
    refreshAfterWrite(client, ['products']);
    await seconds(1);
    if (second % 5 === 0) look(second % 2 ? 'visible' : 'hidden');
  }
  expect(readPrice).toHaveBeenCalledTimes(5);

  look('visible');
  await seconds(60);
  readPrice.mockClear();
  refreshAfterWrite(client, ['products']);
  for (let key = 0; key < 20; key++) {
    dispatchEvent(new KeyboardEvent('keydown', { key: 'a' }));
    await seconds(0.5);
  }
  expect(readPrice).not.toHaveBeenCalled();
  await seconds(3);
  expect(readPrice).toHaveBeenCalledOnce();
});
