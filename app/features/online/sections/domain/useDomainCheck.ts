import type { CatalogSettings, CustomDomainCheck } from '@torvi/contracts';
import { useEffect, useEffectEvent, useState } from 'react';
import { useVerifyCustomDomain } from '../../api/catalog.ts';

/**
 * Whether the saved domain leads to the catalogue. It is looked up when the page opens and after each change
 * of the domain, until it does.
 */
export function useDomainCheck({ customDomain, customDomainVerifiedAt }: CatalogSettings) {
  const { mutate, variables, isPending } = useVerifyCustomDomain();
  // What is known stays on screen while it is looked up again: its owner may be copying from it.
  const [known, setKnown] = useState<{ domain: string; check: CustomDomainCheck }>();

  // Only the latest question is heard of, so an answer about a former domain changes nothing.
  const lookUp = (domain: string) =>
    mutate(domain, { onSuccess: (check) => setKnown({ domain, check }) });
  const lookUpNew = useEffectEvent((domain: string) => {
    if (!customDomainVerifiedAt) lookUp(domain);
  });
  useEffect(() => {
    if (customDomain) lookUpNew(customDomain);
  }, [customDomain]);

  // What is known of a former domain says nothing about this one.
  const check = known?.domain === customDomain ? known.check : undefined;
  return {
    check,
    verifiedAt: check ? check.verifiedAt : customDomainVerifiedAt,
    isChecking: isPending && variables === customDomain,
    verify: () => customDomain && lookUp(customDomain),
  };
}
