import { formatMoney, formatMoneyShort } from '@torvi/contracts';
import { cx, vibrate } from '@torvi/ui';
import { pillClasses } from './pillClasses.ts';
import { quickCashValues } from './quickCashValues.ts';

interface QuickCashButtonsProps {
  amountCents: number;
  receivedCents: number;
  onPick: (cents: number) => void;
}

export function QuickCashButtons({ amountCents, receivedCents, onPick }: QuickCashButtonsProps) {
  function pick(cents: number) {
    vibrate(6);
    onPick(cents);
  }

  return (
    // biome-ignore lint/a11y/useSemanticElements: a fieldset would bring a look of its own.
    <div role="group" aria-label="Valores rápidos" className="flex flex-wrap gap-1.5 lg:gap-2">
      {quickCashValues(amountCents).map((cents) => {
        const isExact = cents === amountCents;
        const isPicked = cents === receivedCents;
        return (
          <button
            key={cents}
            type="button"
            aria-pressed={isPicked}
            aria-label={isExact ? `Valor exato, ${formatMoney(cents)}` : undefined}
            onClick={() => pick(cents)}
            className={cx(
              'cut h-11 grow rounded-full px-1.5 max-lg:text-label lg:basis-0',
              pillClasses(isPicked),
            )}
          >
            {isExact ? 'Exato' : formatMoneyShort(cents)}
          </button>
        );
      })}
    </div>
  );
}
