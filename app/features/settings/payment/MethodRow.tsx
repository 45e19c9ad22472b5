/*
 * Draws one payment method as a row with two separate controls: a wide button that opens the
 * method and a switch that turns it on or off. The row keeps no state and reports both actions to
 * its parent, so the switch moves only when a new `method` comes back.
 */
import type { PaymentMethod } from '@torvi/contracts';
import { cx, IconTile, Switch } from '@torvi/ui';
import { useId } from 'react';
import { paymentMethodIcons } from '#core/money/icons.ts';
import { methodSummary } from './methodSummary.ts';

interface MethodRowProps {
  method: PaymentMethod;
  /**
   * Undefined when there is no name to show; the value goes to `methodSummary` as it is.
   */
  accountName: string | undefined;
  onOpen: () => void;
  onSwitch: (enabled: boolean) => void;
}

export function MethodRow({ method, accountName, onOpen, onSwitch }: MethodRowProps) {
  const { type, label, enabled } = method;
  const Icon = paymentMethodIcons[type];
  // The button's `aria-label` replaces its content as the accessible name, so the summary has to
  // be linked separately as its description. Each row needs its own id because several rows share
  // the page.
  const summaryId = useId();
  return (
    <div className="flex items-center pr-4 transition-colors duration-fast has-[button:enabled:hover]:bg-surface-2 sm:pr-5">
      <button
        type="button"
        aria-label={`Editar ${label}`}
        aria-describedby={summaryId}
        onClick={onOpen}
        className="flex min-h-16 min-w-0 grow items-center gap-3.5 py-2.5 pr-3 pl-4 text-left -outline-offset-2 sm:pl-5"
      >
        <IconTile
          tone={enabled ? 'primary' : 'neutral'}
          className={cx('size-10 rounded-lg [&_svg]:size-5', !enabled && 'opacity-60')}
        >
          <Icon />
        </IconTile>
        <span className="min-w-0">
          <span className={cx('block font-medium wrap-anywhere', !enabled && 'text-ink-3')}>
            {label}
          </span>
          <span id={summaryId} className="block text-caption text-ink-3">
            {methodSummary(method, accountName)}
          </span>
        </span>
      </button>
      <Switch
        aria-label={`${enabled ? 'Desativar' : 'Ativar'} ${label}`}
        checked={enabled}
        onCheckedChange={onSwitch}
      />
    </div>
  );
}
