import {
  capitalize,
  entryOf,
  isAutomaticName,
  type Order,
  type OrderEvent,
  type OrderStatus,
  orderStatusMeta,
  type StatusTone,
} from '@torvi/contracts';

interface EventTexts {
  title: string;
  tone: StatusTone;
}

const reachedTitles: Partial<Record<OrderStatus, string>> = {
  confirmed: 'Pedido confirmado',
  in_progress: 'Em preparação',
  ready: 'Pronto para retirada',
  shipped: 'Saiu para entrega',
  completed: 'Concluído',
};

const fixedTexts: Readonly<Partial<Record<OrderEvent['type'], EventTexts>>> = {
  payment_added: { title: 'Pagamento registrado', tone: 'success' },
  payment_charge_created: { title: 'Cobrança online gerada', tone: 'neutral' },
  payment_method_changed: { title: 'Forma de pagamento trocada', tone: 'neutral' },
  payment_failed: { title: 'Pagamento recusado', tone: 'danger' },
  payment_refunded: { title: 'Pagamento estornado', tone: 'warning' },
  payment_alert: { title: 'Atenção ao pagamento', tone: 'warning' },
  tracking_updated: { title: 'Código de rastreio informado', tone: 'primary' },
  tracking_removed: { title: 'Código de rastreio removido', tone: 'neutral' },
  canceled: { title: 'Cancelado', tone: 'danger' },
  items_returned: { title: 'Troca ou devolução', tone: 'warning' },
  conditional_closed: { title: 'Condicional fechada', tone: 'primary' },
};

/**
 * Returns the title and colour of an event in an order's history. Types that this version doesn't know, from a newer
 * server, get a title made from their name.
 */
export function eventTexts(
  { type, toStatus }: Pick<OrderEvent, 'type' | 'toStatus'>,
  order: Pick<Order, 'isConditional' | 'source'>,
): EventTexts {
  if (type === 'created') return { title: createdTitle(toStatus, order), tone: 'neutral' };
  if (type === 'status_changed') {
    const title = toStatus && (reachedTitles[toStatus] ?? orderStatusMeta[toStatus].label);
    return {
      title: title ?? 'Situação alterada',
      tone: toStatus === 'completed' ? 'success' : 'primary',
    };
  }
  return (
    entryOf(fixedTexts, type) ?? {
      title: capitalize(String(type).replaceAll('_', ' ')),
      tone: 'neutral',
    }
  );
}

function createdTitle(
  toStatus: OrderStatus | null,
  { isConditional, source }: Pick<Order, 'isConditional' | 'source'>,
): string {
  if (isConditional) return 'Condicional aberta';
  if (source === 'catalog') return 'Pedido recebido pelo catálogo';
  return toStatus === 'completed' ? 'Venda registrada' : 'Pedido criado';
}

const catalogPrefix = /^Pedido recebido pelo catálogo online[.:]\s*/;
const chargeText = /^Cobrança online gerada \((.+?)\): (.+)$/;

/** Returns the message of an event without the words that its title already contains. */
export function eventMessageText(message: string | null): string {
  const text = (message ?? '').replaceAll(/\s+—\s+/g, ': ');
  const charge = chargeText.exec(text);
  return charge ? `${charge[1]}: ${charge[2]}` : text.replace(catalogPrefix, '').trim();
}

/** Returns who caused an event: "por Helena". Automatic events have no "por": "Sistema". */
export function eventActorText(name: string | null): string {
  if (!name) return '';
  return isAutomaticName(name) ? name : `por ${name}`;
}
