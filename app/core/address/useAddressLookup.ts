import { normalizeSearch } from '@torvi/contracts';
import { useEffect, useRef } from 'react';
import { type FoundAddress, findPostalAddress, type PostalAddress } from './findPostalAddress.ts';

export interface AddressWithCep extends PostalAddress {
  /** CEP, digits only. */
  zipCode: string;
}

export type CepOutcome = 'found' | 'missing' | 'failed';

type Update<Address> = (change: (now: Address) => Address) => void;

interface PostalCodeOptions {
  /** Whether the form's sheet is open. Closing the sheet cancels a running search. */
  isOpen?: boolean;
  /**
   * Whether a CEP without street and district always clears these fields. By default, they are cleared only when the
   * city changes.
   */
  emptiesFields?: boolean;
  onEnd?: (outcome: CepOutcome, cep: string) => void;
}

/**
 * Returns a function that fills in an address from its CEP. Call it with the current address at every change of the CEP
 * field. When the search fails, the user types the address.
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

/**
 * Merges the found address into the form. Fields that the user has changed since the search began keep the user's text.
 */
function withFound<Address extends AddressWithCep>(
  now: Address,
  asked: Address,
  found: FoundAddress,
  emptiesFields: boolean,
): Address {
  // Ignores the result if the CEP has changed since the search began, for example because changes were discarded.
  if (now.zipCode !== asked.zipCode) return now;

  // Small towns have one CEP for all their streets, so the service returns no street. If the city has changed, the old
  // street is cleared.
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
