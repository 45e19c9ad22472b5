/*
 * Holds the label and colour of each charge status. The `Record` type makes a new status fail type
 * checking until it has an entry here.
 */
import type { ChargeStatus, StatusTone } from '@torvi/contracts';

export const chargeStatusMeta: Readonly<Record<ChargeStatus, { label: string; tone: StatusTone }>> =
  {
    pending: { label: 'Aguardando', tone: 'warning' },
    paid: { label: 'Paga', tone: 'success' },
    failed: { label: 'Recusada', tone: 'danger' },
    expired: { label: 'Expirada', tone: 'neutral' },
    canceled: { label: 'Cancelada', tone: 'neutral' },
    refunded: { label: 'Estornada', tone: 'info' },
  };

/**
 * "refunded" is left out, because that money did arrive before going back.
 */
export const isClosedWithoutPayment = (status: ChargeStatus) =>
  ['expired', 'canceled', 'failed'].includes(status);
