import { formatMoney } from '@torvi/contracts';
import { chooseWithArrows, cx, Spoken, typingPauseMs, useIsDesktop, vibrate } from '@torvi/ui';
import { useId } from 'react';
import { pillClasses } from './pillClasses.ts';

interface InstallmentChoiceProps {
  max: number;
  amountCents: number;
  value: number;
  onChange: (installments: number) => void;
}

export function InstallmentChoice({ max, amountCents, value, onChange }: InstallmentChoiceProps) {
  const title = useId();
  const isDesktop = useIsDesktop();
  const each = `${value}x de ${formatMoney(Math.ceil(amountCents / value))}`;
  function choose(installments: number) {
    vibrate(6);
    onChange(installments);
  }

  return (
    // biome-ignore lint/a11y/useSemanticElements: a fieldset would bring a look of its own.
    <div role="group" aria-labelledby={title} className="grid gap-2">
      <p id={title} className="text-label font-medium">
        Parcelas
      </p>
      {/* biome-ignore lint/a11y/noStaticElementInteractions: the keys are those of the buttons */}
      <div onKeyDown={chooseWithArrows} className="grid grid-cols-6 gap-2 lg:grid-cols-8">
        {Array.from({ length: max }, (_, index) => index + 1).map((installments) => (
          <button
            key={installments}
            type="button"
            aria-pressed={installments === value}
            tabIndex={installments === value ? 0 : -1}
            // With the focus here, the arrow keys can change the number of instalments at once. Phones have no arrow
            // keys.
            autoFocus={isDesktop && installments === value}
            onClick={() => choose(installments)}
            className={cx('h-11 rounded-lg', pillClasses(installments === value))}
          >
            {installments}x
          </button>
        ))}
      </div>
      <p aria-hidden="true" className="text-ink-2 tabular-nums">
        {each}
      </p>
      {/* Screen readers announce the instalments after the amount that is being typed. */}
      <Spoken pauseMs={typingPauseMs + 100}>{each}</Spoken>
    </div>
  );
}
