/*
 * Turns the name of a changed field into the label that the activity log shows for it.
 */
import { entryOf } from '@torvi/contracts';
import { fieldLabels } from '#core/form/fieldLabels.ts';

/** Labels of facts that only the activity log shows, since no form has them. */
const factLabels = {
  accountName: 'Conta de pagamento',
  adjusted: 'Itens ajustados',
  arrived: 'Chegou',
  countedCashCents: 'Dinheiro contado',
  created: 'Importados',
  creditCents: 'Virou crédito na loja',
  deleted: 'Excluídos',
  depositCents: 'Ficou com a loja',
  differenceCents: 'Diferença',
  entryId: 'Lançamento',
  generated: 'Contas lançadas',
  initialStock: 'Estoque inicial',
  mediaIds: 'Fotos',
  methodIds: 'Formas de pagamento',
  missing: 'Falta',
  openingAmountCents: 'Troco inicial',
  paidOn: 'Pago em',
  payments: 'Pagamentos',
  removedPending: 'Contas em aberto excluídas',
  repeatMonths: 'Parcelas',
  returned: 'Voltou para a loja',
  returnedQty: 'Devolvidos',
  reversed: 'Pagamento estornado',
  reversedEntry: 'Lançamento estornado',
  surplus: 'Sobra',
  taken: 'O cliente levou',
  updatedPending: 'Contas em aberto alteradas',
};

/**
 * The forms' labels are tried first, so a name found in both tables is worded as in its form. A
 * name in neither table is returned unchanged, so a new fact still appears, under its raw name,
 * until it gets an entry in `factLabels`.
 */
export const fieldLabel = (field: string) =>
  entryOf(fieldLabels, field) ?? entryOf(factLabels, field) ?? field;
