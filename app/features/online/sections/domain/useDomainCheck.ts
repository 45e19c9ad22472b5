import type { CatalogSettings, CustomDomainCheck } from '@torvi/contracts';
import { useEffect, useEffectEvent, useState } from 'react';
import { useVerifyCustomDomain } from '../../api/catalog.ts';

/**
 * Checks whether the saved domain leads to the catalogue. A domain that isn't verified yet is checked when the page
 * opens and when the domain changes. `verify` checks it again.
 */
export function useDomainCheck({ customDomain, customDomainVerifiedAt }: CatalogSettings) {
  const { mutate, variables, isPending } = useVerifyCustomDomain();
  // Kept on screen during a new check, because the user may be copying from the result.
  const [known, setKnown] = useState<{ domain: string; check: CustomDomainCheck }>();

  // React Query calls `onSuccess` only for the latest request, so a late response about a former domain is ignored.
  const lookUp = (domain: string) =>
    mutate(domain, { onSuccess: (check) => setKnown({ domain, check }) });
  const lookUpNew = useEffectEvent((domain: string) => {
    if (!customDomainVerifiedAt) lookUp(domain);
  });
  useEffect(() => {
    if (customDomain) lookUpNew(customDomain);
  }, [customDomain]);

  // A result for a former domain doesn't apply to this one.
  const check = known?.domain === customDomain ? known.check : undefined;
  return {
    check,
    verifiedAt: check ? check.verifiedAt : customDomainVerifiedAt,
    isChecking: isPending && variables === customDomain,
    verify: () => customDomain && lookUp(customDomain),
  };
}
