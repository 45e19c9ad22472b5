import { creditMethod, type PaymentMethod } from '@torvi/contracts';
import { cx, Kbd } from '@torvi/ui';
import { paymentMethodIcons } from '#core/money/icons.ts';
import HandCoins from '~icons/ph/hand-coins';
import ChosenHandCoins from '~icons/ph/hand-coins-fill';
import { chosenMethodIcons } from './chosenMethodIcons.ts';
import { methodTexts } from './methodTexts.ts';

interface PaymentMethodTileProps {
  method: PaymentMethod;
  /** Credit that the customer has in the store. Undefined: no customer is chosen. */
  creditCents: number | undefined;
  /** Position from 0. The keys 1 to 9 choose the first nine tiles. */
  position: number;
  selected: boolean;
  showShortcut: boolean;
  /** Whether the Tab key reaches this tile. The other tiles of the group are reached with the arrow keys. */
  tabStop?: boolean | undefined;
  onPick: () => void;
}

export function PaymentMethodTile({
  method,
  creditCents,
  position,
  selected,
  showShortcut,
  tabStop = true,
  onPick,
}: PaymentMethodTileProps) {
  const { label, description } = methodTexts(method, creditCents);
  const icons = selected ? chosenMethodIcons : paymentMethodIcons;
  const creditIcon = selected ? ChosenHandCoins : HandCoins;
  // Store credit needs its own icon: *fiado* has the same type, but means the opposite, a debt.
  const Icon = method === creditMethod ? creditIcon : icons[method.type];
  const shortcut = showShortcut && position < 9 && String(position + 1);
  return (
    // biome-ignore lint/a11y/useSemanticElements: a radio input is silent when it is pressed again.
    <button
      type="button"
      role="radio"
      aria-checked={selected}
      aria-keyshortcuts={shortcut || undefined}
      tabIndex={tabStop ? 0 : -1}
      onClick={onPick}
      className={cx(
        'flex min-h-12 items-center gap-2 rounded-xl py-1 pr-2.5 pl-3 text-left transition-[background-color,box-shadow,scale] duration-fast active:scale-98 active:duration-press motion-reduce:active:scale-100 lg:min-h-15 lg:gap-2.5 lg:pl-3.5',
        selected
          ? 'bg-primary-soft inset-ring-2 inset-ring-primary'
          : 'bg-surface inset-ring inset-ring-line-strong hover:bg-surface-2',
      )}
    >
      <Icon
        aria-hidden="true"
        className={cx('size-6 shrink-0', selected ? 'text-primary-strong' : 'text-ink-2')}
      />
      <span className="min-w-0 grow">
        <span className="line-clamp-2 leading-5 font-semibold wrap-anywhere">{label}</span>
        {description && (
          <span
            className={cx(
              'block text-caption/4.25 text-balance max-lg:text-[0.75rem]',
              selected ? 'text-primary-strong' : 'text-ink-3',
            )}
          >
            {description}
          </span>
        )}
      </span>
      {shortcut && (
        <span aria-hidden="true">
          <Kbd>{shortcut}</Kbd>
        </span>
      )}
    </button>
  );
}
