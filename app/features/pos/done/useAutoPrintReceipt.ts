import type { Order } from '@torvi/contracts';
import { useEffect, useEffectEvent, useRef } from 'react';
import { useLocation, useNavigate } from 'react-router';
import { paths, withQuery } from '#core/navigation/paths.ts';
import { desktopBridge } from '#core/platform/shells.ts';
import { useMe } from '#core/session/AuthProvider.tsx';

/**
 * Opens the order's receipt, which prints itself, in the desktop app of stores that print receipts automatically. Does
 * so once: going back from the receipt shows the finished sale.
 */
export function useAutoPrintReceipt(order: Order | undefined) {
  const { autoPrint } = useMe().company.settings.receipt;
  const { pathname, state } = useLocation();
  const navigate = useNavigate();
  const hasStarted = useRef(false);
  const canPrint = Boolean(desktopBridge?.printHtml);
  // `handedOn` is stored in the browser's history, where it outlasts this page.
  const shouldRedirect = autoPrint && canPrint && !state?.handedOn;
  const orderIdToPrint = shouldRedirect ? order?.id : undefined;

  const openReceipt = useEffectEvent(async (orderId: string) => {
    await navigate(pathname, { replace: true, state: { ...state, handedOn: true } });
    await navigate(withQuery(paths.receipt(orderId), { auto: 1 }));
  });

  useEffect(() => {
    if (!orderIdToPrint || hasStarted.current) return;
    hasStarted.current = true;
    void openReceipt(orderIdToPrint);
  }, [orderIdToPrint]);
}
