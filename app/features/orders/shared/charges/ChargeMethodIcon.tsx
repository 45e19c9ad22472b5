/*
 * Shows the icon of an online payment method in a neutral tile, hidden from screen readers as
 * decoration.
 */
import type { OnlinePaymentMethod } from '@torvi/contracts';
import { IconTile } from '@torvi/ui';
import { paymentMethodIcons } from '#core/money/icons.ts';

export function ChargeMethodIcon({ method }: { method: OnlinePaymentMethod }) {
  const Icon = paymentMethodIcons[method];
  return (
    <IconTile tone="neutral" className="size-10">
      <Icon aria-hidden="true" />
    </IconTile>
  );
}
