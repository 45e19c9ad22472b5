import {
  formatDateTime,
  type OrderSyncResult,
  type OutputOf,
  type orderSyncSchema,
} from '@torvi/contracts';
import { userOfStore } from '../../accounts/members.ts';
import type { StoredUser } from '../../accounts/users.ts';
import { isDiskFull } from '../../database/database.ts';
import { notifications } from '../../notifications/notifications.ts';
import { notify } from '../../notifications/notify.ts';
import type { Call } from '../../server/call.ts';
import { inLimitedTransaction } from '../../server/inLimitedTransaction.ts';
import { iterateWithPauses } from '../../server/iterateWithPauses.ts';
import { Refusal, refuse } from '../../server/refusal.ts';
import { currentStore } from '../../stores/currentStore.ts';
import { missingCreditCents } from '../payments/payments.ts';
import { bookOrder } from './bookOrder.ts';

type Sent = OutputOf<typeof orderSyncSchema>;

/**
 * Largest difference between the clocks of device and server that is ignored, since the request itself takes some time.
 */
const wayMs = 60_000;

/**
 * Books the sales that a device made offline, each in its own transaction and with its own time limit, so that a failed
 * sale doesn't stop the others. Other requests are answered in between. After an interruption, the device sends all
 * sales again, and `bookOrder` recognises those that are already booked.
 */
export async function syncOrders(call: Call<Sent>): Promise<OrderSyncResult[]> {
  if (!call.can('sales.create') && !call.member.soldUntil) throw refuse.forbidden();
  const { orders, sentAt } = call.body;
  const behindMs = sentAt ? Date.now() - Date.parse(sentAt) : 0;
  const lateMs = Math.abs(behindMs) > wayMs ? behindMs : 0;
  const results: OrderSyncResult[] = [];
  for await (const sent of iterateWithPauses(orders)) {
    const madeAt = sent.createdOfflineAt ? Date.parse(sent.createdOfflineAt) : Date.now();
    const createdOfflineAt = new Date(madeAt + lateMs).toISOString();
    results.push(await resultOf(call, { ...sent, createdOfflineAt }));
  }
  return results;
}

type OfflineSale = Sent['orders'][number] & { createdOfflineAt: string };

async function resultOf(call: Call, sent: OfflineSale): Promise<OrderSyncResult> {
  const { clientRequestId } = sent;
  try {
    return await inLimitedTransaction(call, () => bookOrRefuse(call, sent));
  } catch (failure) {
    if (failure instanceof Refusal) return { clientRequestId, ok: false, error: failure.message };
    // Fails the whole request, so that the device sends the sales again later and doesn't show them as refused.
    if (isDiskFull(failure)) throw failure;
    console.error(clientRequestId, failure);
    return { clientRequestId, ok: false, error: 'Erro inesperado no servidor.' };
  }
}

/** Returns the reason of a refusal instead of throwing it, so that a notification about the refusal is saved. */
function bookOrRefuse(call: Call, sent: OfflineSale): OrderSyncResult {
  const { clientRequestId } = sent;
  try {
    const maker = makerOf(call, sent.madeById);
    demandSellerThen(call, maker, sent.createdOfflineAt);
    const order = call.attempt(() => bookOrder(call, sent, maker));
    const owedCents = missingCreditCents(sent.payments, order);
    return { clientRequestId, ok: true, ...(owedCents > 0 && { owedCents }) };
  } catch (failure) {
    if (!(failure instanceof Refusal)) throw failure;
    return { clientRequestId, ok: false, error: failure.message };
  }
}

/**
 * Returns the user who made an offline sale. This is the signed-in user if the device didn't name a member of the
 * store. What support staff send always counts as theirs.
 */
function makerOf({ db, storeId, session, user }: Call, madeById: string | null): StoredUser {
  return (!session.impersonation && userOfStore(db, storeId, madeById)) || user;
}

/**
 * Refuses an offline sale made after its seller lost the permission to sell, and notifies the store. Earlier sales are
 * accepted.
 */
function demandSellerThen(call: Call, maker: StoredUser, soldAt: string) {
  const { member, storeId, db } = call;
  if (call.can('sales.create') || soldAt <= (member.soldUntil ?? '')) return;

  const body = `Venda de ${formatDateTime(soldAt, currentStore(call).timezone)}. Para registrá-la, entre no aparelho com um usuário que pode vender.`;
  // Notifies only once, although the device sends the sale again every minute.
  if (!notifications.find(db, { companyId: storeId }).some((news) => news.body === body)) {
    notify(call, storeId, {
      type: 'order_update',
      title: `Uma venda feita por ${maker.name} ficou no aparelho`,
      body,
    });
  }
  throw refuse.forbidden('Você não pode mais vender nesta loja. Avise quem cuida da equipe.');
}
