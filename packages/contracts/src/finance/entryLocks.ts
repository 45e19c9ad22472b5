import type { FinanceEntry } from './entries.ts';

/** Explanations in Portuguese why the user can't change certain parts of an entry. Null: the part can be changed. */
export interface EntryLocks {
  /** Explanation for the payment status and the payment date. */
  payment: string | null;
  account: string | null;
  /** Explanation for the amount and the type. */
  amount: string | null;
  deletion: string | null;
}

type LockedEntry = Pick<
  FinanceEntry,
  'status' | 'transferId' | 'reconciled' | 'purchaseId' | 'orderId' | 'chargeId'
>;

/**
 * Returns which parts of an entry are locked, for example because the entry belongs to a transfer, a bank statement, a
 * sale or a purchase.
 */
export function entryLocks(entry: LockedEntry): EntryLocks {
  const { status, transferId, reconciled, purchaseId, orderId, chargeId } = entry;
  if (transferId) return ofTransfer;
  if (reconciled) return ofBank;
  if (orderId) return { ...unlocked, ...ofSale, payment: givenBack };

  const payment = status === 'canceled' ? 'Este lançamento foi cancelado.' : null;
  if (purchaseId) return { ...unlocked, ...ofPurchase, payment };
  return { ...unlocked, ...(chargeId && ofSale), payment };
}

const unlocked = { payment: null, account: null, amount: null, deletion: null };

const transferred = 'Transferência entre contas: altere ou exclua pela tela de transferências.';
const ofTransfer = {
  payment: transferred,
  account: transferred,
  amount: transferred,
  deletion: transferred,
};

const settled =
  'Conciliado com o extrato do banco: valor, conta e pagamento ficam travados. Desfaça a conciliação para mudar.';
const ofBank = {
  payment: settled,
  account: settled,
  amount: settled,
  deletion: 'Conciliado com o extrato do banco. Desfaça a conciliação para excluir.',
};

const givenBack = 'É dinheiro devolvido em uma venda: já saiu da gaveta ou da conta.';

const ofPurchase = {
  amount: 'Veio de uma compra: o valor e o tipo são definidos na compra.',
  deletion: 'Veio de uma compra: valor e exclusão pela tela de compras.',
};

const ofSale = {
  amount: 'Veio de uma venda: o valor e o tipo são definidos na venda.',
  deletion: 'Veio de uma venda: valor e exclusão pela venda.',
};
