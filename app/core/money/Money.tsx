import { PriceTag } from '@torvi/ui';
import type { ComponentProps } from 'react';
import { usePrivacyHidden } from './usePrivacyStore.ts';

interface MoneyProps extends Omit<ComponentProps<typeof PriceTag>, 'hidden'> {
  /** Whether the amount stays visible in privacy mode, for amounts that customers may see, such as prices. */
  alwaysVisible?: boolean | undefined;
}

/** Shows an amount, which privacy mode hides. */
export function Money({ alwaysVisible = false, ...price }: MoneyProps) {
  const hidden = usePrivacyHidden();
  return <PriceTag {...price} hidden={hidden && !alwaysVisible} />;
}
