import { exchangeReasons } from '@torvi/contracts';
import ArrowLineDown from '~icons/ph/arrow-line-down-bold';
import ArrowLineUp from '~icons/ph/arrow-line-up-bold';
import Scales from '~icons/ph/scales-bold';

/** What people register themselves. A loss is an exit with its own reason. */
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

/** Registered with this reason, an exit counts as a loss. */
export const lossReason = 'Perda ou avaria';

/** Reason for goods that may also be received as a purchase, which would count them twice. */
export const purchaseReason = 'Compra de fornecedor';

export const quickMovementReasons: Readonly<Record<ManualMovementKind, readonly string[]>> = {
  entry: [purchaseReason, 'Devolução de cliente', 'Produção própria'],
  exit: [lossReason, 'Uso interno', 'Brinde', exchangeReasons[0]],
  adjustment: ['Contagem de inventário', 'Correção de lançamento'],
};
