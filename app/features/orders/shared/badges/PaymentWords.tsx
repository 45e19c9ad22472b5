/*
 * Puts the payment status of an order into words, with an icon in the same colour.
 * `paymentChipState` decides the wording and the tone, and this code only picks the colour and
 * icon to go with them.
 */
import { cx } from '@torvi/ui';
import ArrowUUpLeft from '~icons/ph/arrow-u-up-left-bold';
import Check from '~icons/ph/check-bold';
import CircleHalf from '~icons/ph/circle-half-fill';
import Coins from '~icons/ph/coins-fill';
import Lightning from '~icons/ph/lightning-fill';
import { type PaidOrder, type PaymentChipState, paymentChipState } from '../paymentChip.ts';

/**
 * Needs an entry for every tone a payment state can have, as the lookup has no fallback.
 */
const toneClasses = {
  neutral: 'text-ink-2',
  primary: 'text-primary-strong',
  success: 'text-success',
  warning: 'text-warning',
  danger: 'text-danger',
  info: 'text-info',
};

interface PaymentWordsProps {
  order: PaidOrder;
  now: number;
  /** True: the detail is on a line of its own. */
  stacked?: boolean | undefined;
  className?: string | undefined;
}

/** Shows the payment status as plain text, for lists: a second badge beside the order status would be too much. */
export function PaymentWords({ order, now, stacked, className }: PaymentWordsProps) {
  const state = paymentChipState(order, now);
  // No state means there is nothing to say about payment, so the list shows no placeholder.
  if (!state) return null;
  const Icon = iconOf(state);
  return (
    <span className={cx('k:flex k:min-w-0 k:items-start k:gap-1.5 k:text-label', className)}>
      <Icon aria-hidden="true" className={cx('mt-0.5 size-4 shrink-0', toneClasses[state.tone])} />
      <span className="min-w-0">
        <span className={cx('font-semibold', toneClasses[state.tone])}>{state.short}</span>{' '}
        {state.detail && (
          <span className={cx('text-caption text-ink-3', stacked && 'block')}>{state.detail}</span>
        )}
      </span>
    </span>
  );
}

/**
 * The order of the checks matters: an online payment gets the lightning even when its tone is
 * "success". Tones without a check of their own, such as "warning" and "danger", end up with the
 * coins.
 */
function iconOf({ online, tone }: PaymentChipState) {
  if (online) return Lightning;
  if (tone === 'success') return Check;
  if (tone === 'info') return CircleHalf;
  return tone === 'neutral' ? ArrowUUpLeft : Coins;
}
