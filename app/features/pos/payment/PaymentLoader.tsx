import { isReaderKey, PageLoader } from '@torvi/ui';
import { useEffect } from 'react';

/** What was pressed while the payment screen was on its way, which takes it up as soon as it listens. */
export let earlyKeys: readonly KeyboardEvent[] = [];

/** Whoever knows the keys types F8, 1 and Enter in one go, without looking whether the screen is there. */
export function PaymentLoader() {
  useEffect(() => {
    function keep(event: KeyboardEvent) {
      if (event.defaultPrevented || event.repeat || !event.key) return;
      // A product's code must not choose how it is paid.
      earlyKeys = isReaderKey() ? [] : [...earlyKeys, event];
    }
    addEventListener('keydown', keep);
    return () => {
      removeEventListener('keydown', keep);
      // Once the screen has taken them. Who went back instead has meant them for nothing else.
      queueMicrotask(() => {
        earlyKeys = [];
      });
    };
  }, []);
  return <PageLoader />;
}
