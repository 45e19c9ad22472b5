import type { Charge } from '@torvi/contracts';
import { Notice } from '@torvi/ui';
import { Link } from 'react-router';
import { paths } from '#core/navigation/paths.ts';

/** Shows the problem of a charge, if any. If it prevents a refund, adds a link to reconnect the payment provider. */
export function ChargeAlert({ charge }: { charge: Charge }) {
  const { alert, status, canRefund, refundableCents, providerLabel } = charge;
  if (!alert) return null;
  return (
    <Notice tone="warning">
      {alert.message}
      {status === 'paid' && !canRefund && refundableCents !== 0 && (
        <>
          {' '}
          Para reembolsar pelo site,{' '}
          <Link to={paths.onlinePaymentSettings} className="font-medium underline">
            conecte de novo a conta do {providerLabel}
          </Link>
          .
        </>
      )}
    </Notice>
  );
}
