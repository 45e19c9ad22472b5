import { normalizeSearch } from '@torvi/contracts';
import { useEffect, useRef } from 'react';
import { type FoundAddress, findPostalAddress, type PostalAddress } from './findPostalAddress.ts';

export interface AddressWithCep extends PostalAddress {
  /** Digits only. */
  zipCode: string;
}

export type CepOutcome = 'found' | 'missing' | 'failed';

type Update<Address> = (change: (now: Address) => Address) => void;

interface PostalCodeOptions {
  /** For forms that begin anew when their sheet opens: an answer to an earlier opening no longer counts. */
  isOpen?: boolean;
  /** The address is only what the CEP says: a street that it doesn't name is emptied, also in the same town. */
  emptiesFields?: boolean;
  /** Hears what became of a CEP. */
  onEnd?: (outcome: CepOutcome, cep: string) => void;
}

/**
 * Fills in an address from its CEP: call the result with the address at every change of that field. Without
 * an answer the user types the rest.
 */
export function useAddressLookup<Address extends AddressWithCep>(
  update: Update<Address>,
  { isOpen = true, emptiesFields = false, onEnd }: PostalCodeOptions = {},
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
        if (found) update((now) => withFound(now, asked, found, emptiesFields));
        onEnd?.(found ? 'found' : 'missing', zipCode);
      },
      () => call.signal.aborted || onEnd?.('failed', zipCode),
    );
  };
}

/** What was typed by hand while the service was being asked stays. */
function withFound<Address extends AddressWithCep>(
  now: Address,
  asked: Address,
  found: FoundAddress,
  emptiesFields: boolean,
): Address {
  // The form went back to another address meanwhile.
  if (now.zipCode !== asked.zipCode) return now;

  // Small towns have one CEP for all their streets. The street of another town must not stay.
  const isElsewhere = Boolean(asked.city && found.city) && cityText(asked) !== cityText(found);
  const pick = (field: keyof PostalAddress) => {
    const answer = found[field] ?? (isElsewhere ? '' : now[field]);
    const isTaken = answer !== '' || isElsewhere || emptiesFields;
    return isTaken && now[field] === asked[field] ? answer : now[field];
  };
  return {
    ...now,
    street: pick('street'),
    district: pick('district'),
    city: pick('city'),
    state: pick('state'),
  };
}

const cityText = ({ city, state }: FoundAddress) => normalizeSearch(`${city}/${state}`);
