import type { Order } from '@torvi/contracts';
import { useEffect, useEffectEvent, useRef } from 'react';
import { useLocation, useNavigate } from 'react-router';
import { paths, withQuery } from '#core/navigation/paths.ts';
import { desktopBridge } from '#core/platform/shells.ts';
import { useMe } from '#core/session/AuthProvider.tsx';

/** Leads on to the receipt, which prints itself, where the store wants that. Coming back stays here. */
export function useRedirectToReceipt(order: Order | undefined) {
  const { autoPrint } = useMe().company.settings.receipt;
  const { pathname, state } = useLocation();
  const navigate = useNavigate();
  const isHandedOn = useRef(false);
  const id = autoPrint && desktopBridge?.printHtml && !state?.handedOn ? order?.id : undefined;

  const handOn = useEffectEvent(async (orderId: string) => {
    // The history remembers it: this sale is opened again by going back from its receipt.
    await navigate(pathname, { replace: true, state: { ...state, handedOn: true } });
    await navigate(withQuery(paths.receipt(orderId), { auto: 1 }));
  });

  useEffect(() => {
    if (!id || isHandedOn.current) return;
    isHandedOn.current = true;
    void handOn(id);
  }, [id]);
}
