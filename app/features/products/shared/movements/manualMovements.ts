import { exchangeReasons } from '@torvi/contracts';
import ArrowLineDown from '~icons/ph/arrow-line-down-bold';
import ArrowLineUp from '~icons/ph/arrow-line-up-bold';
import Scales from '~icons/ph/scales-bold';

/** Kinds of stock movements that users enter by hand. A loss is an exit with the reason `lossReason`. */
export type ManualMovementKind = 'entry' | 'exit' | 'adjustment';

export const manualMovementKinds = {
  entry: {
    title: 'Entrada de estoque',
    shortLabel: 'Entrada',
    action: 'Registrar entrada',
    reasonExample: 'compra da fornecedora',
    done: 'Entrada registrada',
    icon: ArrowLineDown,
  },
  exit: {
    title: 'Saída de estoque',
    shortLabel: 'Saída',
    action: 'Registrar saída',
    reasonExample: 'amostra para a vitrine',
    done: 'Saída registrada',
    icon: ArrowLineUp,
  },
  adjustment: {
    title: 'Ajustar saldo',
    shortLabel: 'Ajuste',
    action: 'Salvar novo saldo',
    reasonExample: 'contei de novo',
    done: 'Saldo ajustado',
    icon: Scales,
  },
} as const;

/** Reason that turns an exit into a loss. */
export const lossReason = 'Perda ou avaria';

/**
 * Reason for purchased goods. If the purchase is also received under "Compras", its goods are added to the stock twice.
 */
export const purchaseReason = 'Compra de fornecedor';

export const quickMovementReasons: Readonly<Record<ManualMovementKind, readonly string[]>> = {
  entry: [purchaseReason, 'Devolução de cliente', 'Produção própria'],
  exit: [lossReason, 'Uso interno', 'Brinde', exchangeReasons[0]],
  adjustment: ['Contagem de inventário', 'Correção de lançamento'],
};
