import type { CatalogSettings } from '@torvi/contracts';
import { useEffect, useEffectEvent } from 'react';
import { useVerifyCustomDomain } from '../../api/catalog.ts';

/**
 * Whether the saved domain leads to the catalogue. It is looked up when the page opens and after each change
 * of the domain, until it does.
 */
export function useDomainCheck({ customDomain, customDomainVerifiedAt }: CatalogSettings) {
  const { mutate, data, variables, isPending } = useVerifyCustomDomain();
  const lookUpNew = useEffectEvent((domain: string) => {
    if (!customDomainVerifiedAt) mutate(domain);
  });
  useEffect(() => {
    if (customDomain) lookUpNew(customDomain);
  }, [customDomain]);

  // What is known of a former domain says nothing about this one.
  const isOfThisDomain = variables === customDomain;
  const check = isOfThisDomain ? data : undefined;
  return {
    check,
    verifiedAt: check ? check.verifiedAt : customDomainVerifiedAt,
    isChecking: isOfThisDomain && isPending,
    verify: () => customDomain && mutate(customDomain),
  };
}
