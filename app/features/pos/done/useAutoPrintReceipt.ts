import type { Order } from '@torvi/contracts';
import { useEffect, useEffectEvent, useRef } from 'react';
import { useLocation, useNavigate } from 'react-router';
import { paths, withQuery } from '#core/navigation/paths.ts';
import { desktopBridge } from '#core/platform/shells.ts';
import { useMe } from '#core/session/AuthProvider.tsx';

/**
 * Opens the receipt page, which prints automatically, if the store has turned this on and the page runs in the desktop
 * app. Happens only once per sale, so that the user can go back from the receipt to the confirmation.
 */
export function useAutoPrintReceipt(order: Order | undefined) {
  const { autoPrint } = useMe().company.settings.receipt;
  const { pathname, state } = useLocation();
  const navigate = useNavigate();
  const hasStarted = useRef(false);
  const canPrint = Boolean(desktopBridge?.printHtml);
  // `handedOn` is saved in the browser history, so it is still set when the user goes back to this page.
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
