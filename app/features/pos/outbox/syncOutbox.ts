import {
  formatMoney,
  maxSyncedOrders,
  type OrderSyncResult,
  type SessionRecord,
} from '@torvi/contracts';
import { toast } from '@torvi/ui';
import { api } from '#core/api/client.ts';
import { ApiError, noConnection } from '#core/api/errors.ts';
import { serverSupportsOurHeaders } from '#core/api/headers.ts';
import { pageStoreId } from '#core/platform/pageOwner.ts';
import { changeOutbox, isWaiting, type OfflineSale, useOutboxStore } from './useOutboxStore.ts';

interface SyncOutcome {
  /** Number of sales that the server has booked. */
  sent: number;
  /** Number of sales that the server refused. They stay on the device, with the reason. */
  failed: number;
  /**
   * New debts in cents, by customer name. A debt arises if a sale was paid with store credit that had already been used
   * up.
   */
  owed: Map<string, number>;
}

interface SyncReply {
  results: OrderSyncResult[];
}

const nothing = (): SyncOutcome => ({ sent: 0, failed: 0, owed: new Map() });

let running: Promise<SyncOutcome> | null = null;

/** Sends the waiting sales. If another sync is running, waits for it to end and returns an empty result. */
export async function syncOutbox(): Promise<SyncOutcome> {
  if (running) {
    await running;
    return nothing();
  }
  running = sendWaiting();
  try {
    return await running;
  } finally {
    running = null;
  }
}

/**
 * Sends the waiting sales in batches. Sales that can't be sent stay for the next sync. Throws only on programming
 * errors, not if the connection fails.
 */
async function sendWaiting(): Promise<SyncOutcome> {
  const outcome = nothing();
  try {
    const waiting = (await useOutboxStore.getState().load()).filter(isWaiting);
    if (!navigator.onLine) return outcome;
    for (let start = 0; start < waiting.length; start += maxSyncedOrders) {
      useOutboxStore.setState({ syncing: true });
      if (!(await canBook())) break;
      await send(waiting.slice(start, start + maxSyncedOrders), outcome);
    }
  } catch (error) {
    if (!(error instanceof ApiError)) throw error;
  } finally {
    useOutboxStore.setState({ syncing: false });
  }
  return outcome;
}

/**
 * Tells whether the server would book the sales in this page's store. Older servers ignore the store id in the request
 * headers. They use the session's current store, which another tab may have changed.
 */
async function canBook(): Promise<boolean> {
  if (serverSupportsOurHeaders()) return true;
  const me = await api.get<SessionRecord>('/auth/me', {}, { silent: true });
  return serverSupportsOurHeaders() || me.company?.id === pageStoreId();
}

async function send(sales: OfflineSale[], outcome: SyncOutcome): Promise<void> {
  let results: OrderSyncResult[];
  try {
    const orders = sales.map(({ input }) => input);
    const reply = await api.post<SyncReply | undefined>(
      '/orders/sync',
      { orders, sentAt: new Date().toISOString() },
      { silent: true, once: true },
    );
    // A proxy or the login page of a public Wi-Fi may have answered instead of the server.
    if (!reply?.results) throw noConnection();
    results = reply.results;
  } catch (error) {
    if (!isInvalid(error)) throw error;
    if (sales.length > 1) {
      // One invalid sale makes the server refuse the whole batch. Halving the batch again and again isolates that sale.
      const half = Math.ceil(sales.length / 2);
      await send(sales.slice(0, half), outcome);
      await send(sales.slice(half), outcome);
      return;
    }
    results = sales.map(({ clientRequestId }) => ({
      clientRequestId,
      ok: false,
      error: error.message,
    }));
  }
  await settle(results);
  for (const { clientRequestId, ok, owedCents } of results) {
    outcome[ok ? 'sent' : 'failed'] += 1;
    const name = sales.find((sale) => sale.clientRequestId === clientRequestId)?.customerName;
    if (name && owedCents) outcome.owed.set(name, owedCents + (outcome.owed.get(name) ?? 0));
  }
}

/**
 * Shows a toast about sent sales. If a customer's credit didn't cover a sale, the toast shows how much the customer
 * owes, because the customer may still be there to pay.
 */
export function showSentToast(news: string, { owed }: SyncOutcome) {
  const id = 'waiting-sales';
  if (owed.size === 0) return toast.success(news, { id });
  const debts = Array.from(
    owed,
    ([name, cents]) => `O crédito de ${name} não bastou: ${formatMoney(cents)} ficaram no fiado.`,
  );
  return toast.warning(news, { id, description: debts.join(' '), duration: 12_000 });
}

function isInvalid(error: unknown): error is ApiError {
  return error instanceof ApiError && [400, 413, 422].includes(error.status);
}

/** Marks booked sales as sent, and saves the reason why others were refused. */
function settle(results: OrderSyncResult[]) {
  const resultOf = new Map(results.map((result) => [result.clientRequestId, result]));
  return changeOutbox((sales) =>
    sales.map((sale) => {
      const result = resultOf.get(sale.clientRequestId);
      if (!result) return sale;
      return result.ok
        ? { ...sale, state: 'sent' }
        : { ...sale, lastError: result.error || 'Erro' };
    }),
  );
}
