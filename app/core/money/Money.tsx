import { PriceTag } from '@torvi/ui';
import type { ComponentProps } from 'react';
import { usePrivacyHidden } from './usePrivacyStore.ts';

interface MoneyProps extends Omit<ComponentProps<typeof PriceTag>, 'hidden'> {
  /** For amounts that customers are meant to see, such as the price of what they buy. */
  alwaysVisible?: boolean | undefined;
}

/** An amount that privacy mode hides. */
export function Money({ alwaysVisible = false, ...price }: MoneyProps) {
  const hidden = usePrivacyHidden();
  return <PriceTag {...price} hidden={hidden && !alwaysVisible} />;
}
