import type { OrderStatus } from '@torvi/contracts';

interface StatusAction {
  /** Button text on the order page. */
  label: string;
  /** Button text on the board. */
  short: string;
  /** Message after the status has changed. */
  done: string;
}

/** Texts for the step that leads to each status. `nextOrderStatus` returns which status is next. */
export const statusActionLabels: Readonly<
  Record<Exclude<OrderStatus, 'open' | 'canceled'>, StatusAction>
> = {
  confirmed: { label: 'Confirmar pedido', short: 'Confirmar', done: 'Pedido confirmado!' },
  in_progress: { label: 'Iniciar preparação', short: 'Preparar', done: 'Pedido em preparação.' },
  ready: { label: 'Marcar como pronto', short: 'Pronto', done: 'Pedido pronto para retirada!' },
  shipped: { label: 'Marcar como enviado', short: 'Enviado', done: 'Pedido saiu para entrega!' },
  completed: { label: 'Concluir pedido', short: 'Concluir', done: 'Pedido concluído!' },
};
