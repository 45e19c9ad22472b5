import type { FinanceEntry } from './entries.ts';

/** Why something can't be changed in an entry itself, to read. Null: it can. */
export interface EntryLocks {
  /** Whether, when, from where and how it was paid. */
  payment: string | null;
  /** The type too. */
  amount: string | null;
  deletion: string | null;
}

type LockedEntry = Pick<
  FinanceEntry,
  'status' | 'transferId' | 'reconciled' | 'purchaseId' | 'orderId' | 'chargeId'
>;

/** What other records have decided stays as they have it. */
export function entryLocks(entry: LockedEntry): EntryLocks {
  const { status, transferId, reconciled, purchaseId, orderId, chargeId } = entry;
  if (transferId) return { payment: ofTransfer, amount: ofTransfer, deletion: ofTransfer };
  if (reconciled) return ofBank;

  const locks: EntryLocks = { payment: null, amount: null, deletion: null };
  if (status === 'canceled') locks.payment = 'Este lançamento foi cancelado.';
  if (orderId) {
    locks.payment = 'É dinheiro devolvido em uma venda: já saiu da gaveta ou da conta.';
  }
  if (purchaseId) return { ...locks, ...ofPurchase };
  return orderId || chargeId ? { ...locks, ...ofSale } : locks;
}

const ofTransfer = 'Transferência entre contas: altere ou exclua pela tela de transferências.';

const settled =
  'Conciliado com o extrato do banco: valor, conta e pagamento ficam travados. Desfaça a conciliação para mudar.';
const ofBank = {
  payment: settled,
  amount: settled,
  deletion: 'Conciliado com o extrato do banco. Desfaça a conciliação para excluir.',
};

const ofPurchase = {
  amount: 'Veio de uma compra: o valor e o tipo são definidos na compra.',
  deletion: 'Veio de uma compra: valor e exclusão pela tela de compras.',
};

const ofSale = {
  amount: 'Veio de uma venda: o valor e o tipo são definidos na venda.',
  deletion: 'Veio de uma venda: valor e exclusão pela venda.',
};
