import { normalizeSearch } from '@torvi/contracts';
import { useEffect, useRef } from 'react';
import { findPostalAddress, type PostalAddress } from './findPostalAddress.ts';

export interface AddressWithCep extends PostalAddress {
  /** Digits only. */
  zipCode: string;
}

export type CepOutcome = 'found' | 'missing' | 'failed';

type Update<Address> = (change: (now: Address) => Address) => void;

/**
 * Fills in an address from its CEP: call the result with the address at every change of that field. Without
 * an answer the user types the rest. `isOpen` is for forms that begin anew when their sheet opens: an answer
 * to an earlier opening no longer counts. `onEnd` hears what became of a CEP.
 */
export function usePostalCode<Address extends AddressWithCep>(
  update: Update<Address>,
  isOpen = true,
  onEnd: (outcome: CepOutcome, cep: string) => void = () => {},
): (asked: Address) => void {
  const running = useRef<AbortController>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: each opening has its own answers.
  useEffect(() => () => running.current?.abort(), [isOpen]);

  return (asked) => {
    running.current?.abort();
    const { zipCode } = asked;
    if (zipCode.length !== 8) return;
    const call = new AbortController();
    running.current = call;
    findPostalAddress(zipCode, call.signal).then(
      (found) => {
        if (call.signal.aborted) return;
        if (found) update((now) => withFound(now, asked, found));
        onEnd(found ? 'found' : 'missing', zipCode);
      },
      () => call.signal.aborted || onEnd('failed', zipCode),
    );
  };
}

/** What was typed by hand while the service was being asked stays. */
function withFound<Address extends AddressWithCep>(
  now: Address,
  asked: Address,
  found: PostalAddress,
): Address {
  // The form went back to another address meanwhile.
  if (now.zipCode !== asked.zipCode) return now;

  // Small towns have one CEP for all their streets. The street of another town must not stay.
  const isElsewhere = asked.city !== '' && placeOf(asked) !== placeOf(found);
  const pick = (field: keyof PostalAddress) =>
    now[field] === asked[field] && (found[field] || isElsewhere) ? found[field] : now[field];
  return {
    ...now,
    street: pick('street'),
    district: pick('district'),
    city: pick('city'),
    state: pick('state'),
  };
}

const placeOf = ({ city, state }: PostalAddress) => normalizeSearch(`${city}/${state}`);
