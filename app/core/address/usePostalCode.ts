import { useEffect, useRef } from 'react';
import { findPostalAddress, type PostalAddress } from './findPostalAddress.ts';

export interface AddressWithCep extends PostalAddress {
  /** Digits only. */
  zipCode: string;
}

type Update<Address> = (change: (now: Address) => Address) => void;

/**
 * Fills in an address from its CEP: call the result with the address at every change of that field. Without
 * an answer the user types the rest. `isOpen` is for forms that begin anew when their sheet opens: an answer
 * to an earlier opening no longer counts. `onEnd` hears whether the CEP was found.
 */
export function usePostalCode<Address extends AddressWithCep>(
  update: Update<Address>,
  isOpen = true,
  onEnd: (isFound: boolean) => void = () => {},
): (asked: Address) => void {
  const running = useRef<AbortController>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: each opening has its own answers.
  useEffect(() => () => running.current?.abort(), [isOpen]);

  return (asked) => {
    running.current?.abort();
    if (asked.zipCode.length !== 8) return;
    const call = new AbortController();
    running.current = call;
    findPostalAddress(asked.zipCode, call.signal).then(
      (found) => {
        if (call.signal.aborted) return;
        update((now) => withFound(now, asked, found));
        onEnd(true);
      },
      () => call.signal.aborted || onEnd(false),
    );
  };
}

/** What was typed by hand while the service was being asked stays. */
function withFound<Address extends AddressWithCep>(
  now: Address,
  asked: Address,
  found: Partial<PostalAddress>,
): Address {
  const pick = (field: keyof PostalAddress) =>
    now[field] === asked[field] ? (found[field] ?? now[field]) : now[field];
  return {
    ...now,
    street: pick('street'),
    district: pick('district'),
    city: pick('city'),
    state: pick('state'),
  };
}
