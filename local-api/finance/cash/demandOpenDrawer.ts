import { type PaymentMethodType, readSettings } from '@torvi/contracts';
import type { Call } from '../../server/call.ts';
import { refuse } from '../../server/refusal.ts';
import { currentStore } from '../../stores/currentStore.ts';
import { currentCashSession } from './cashSessions.ts';

/** Refuses cash payments while no cash session is open, if the store's settings require one. */
export function demandOpenDrawer(
  call: Call,
  payments: readonly { method: PaymentMethodType; amountCents: number }[],
) {
  const takesCash = payments.some(
    ({ method, amountCents }) => method === 'cash' && amountCents > 0,
  );
  if (!takesCash || !readSettings(currentStore(call).settings).sales.requireOpenCashSession) return;
  if (currentCashSession(call.db, call.storeId)) return;
  throw refuse.unprocessable('Abra o caixa para receber em dinheiro.');
}
