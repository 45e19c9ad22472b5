import type { Charge, StatusTone } from '@torvi/contracts';
import type { MoneyFormatter } from '#core/money/useMoney.ts';
import {
  chargeFeeLine,
  chargeLabel,
  displayedChargeCents,
} from '../../shared/charges/chargeTexts.ts';

interface ChargeEvent {
  title: string;
  text?: string | null;
  at: string | null;
  tone: StatusTone;
}

/** Returns the history of a charge, newest event first. */
export function chargeEvents(charge: Charge, money: MoneyFormatter): ChargeEvent[] {
  const { status, method, paidAt, expiresAt, canceledAt, refundedAt, lastSyncedAt } = charge;
  const text = charge.failureReason;
  const events: (ChargeEvent | false)[] = [
    { title: 'Cobrança criada', text: chargeLabel(charge), at: charge.createdAt, tone: 'neutral' },
    paidAt !== null && {
      title: 'Pagamento confirmado',
      text: chargeFeeLine(charge, money),
      at: paidAt,
      tone: 'success',
    },
    status === 'pending' &&
      expiresAt !== null && {
        title: method === 'boleto' ? 'Vencimento' : 'Expira',
        at: expiresAt,
        tone: 'warning',
      },
    status === 'expired' && {
      title: 'Expirou sem pagamento',
      text,
      at: canceledAt ?? expiresAt,
      tone: 'neutral',
    },
    status === 'canceled' && { title: 'Cancelada', text, at: canceledAt, tone: 'neutral' },
    status === 'failed' && {
      title: 'Pagamento recusado',
      text,
      at: canceledAt ?? lastSyncedAt,
      tone: 'danger',
    },
    refundedAt !== null && {
      title: 'Estornada',
      text:
        displayedChargeCents(charge) < charge.amountCents
          ? `${money(displayedChargeCents(charge))} voltaram para a cliente pelo provedor. O resto já tinha sido devolvido na loja.`
          : 'O valor voltou para a cliente pelo provedor.',
      at: refundedAt,
      tone: 'info',
    },
    lastSyncedAt !== null && {
      title: 'Última consulta ao provedor',
      at: lastSyncedAt,
      tone: 'neutral',
    },
  ];
  return events.filter((event) => event !== false).reverse();
}
