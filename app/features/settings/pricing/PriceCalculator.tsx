/*
 * Works out a price for a typed cost and shows where the money goes. The two amounts are local
 * state and never reach the settings form, while `pricing` comes from the caller, so the result
 * follows each change of either. `Result` chooses between the tested and the suggested price, has
 * `splitPrice` divide it, and hands the parts to `PriceParts` for the bar and the list. The same
 * figures are put into a sentence for screen readers.
 */
import {
  decimalText,
  formatMoney,
  type PricingSettings,
  percentText,
  suggestPrice,
  sumOf,
} from '@torvi/contracts';
import { cx, MoneyField, Notice, Spoken, typingPauseMs } from '@torvi/ui';
import { useState } from 'react';
import { SettingsCard } from '#core/settings/SettingsCard.tsx';
import Calculator from '~icons/ph/calculator-fill';
import WarningCircle from '~icons/ph/warning-circle-fill';
import { type PricePart, splitPrice } from './splitPrice.ts';

/** Calculates the price for a product's cost with the settings on the page, even before they are saved. */
export function PriceCalculator({ pricing }: { pricing: PricingSettings }) {
  // Starts at R$ 40,00, so that a result can be shown before anything is typed.
  const [costCents, setCost] = useState(40_00);
  const [testedCents, setTested] = useState(0);

  return (
    <SettingsCard
      icon={<Calculator />}
      title="Calculadora"
      description="Teste com um custo de verdade."
      flush
    >
      <div className="grid p-4 sm:px-5 grid-cols-[repeat(auto-fit,minmax(10.5rem,1fr))] gap-3">
        <MoneyField label="Custo do produto" value={costCents} onChange={setCost} />
        <MoneyField
          label="Testar outro preço"
          allowEmpty
          placeholder="Opcional"
          value={testedCents}
          onChange={setTested}
        />
      </div>
      <Result costCents={costCents} testedCents={testedCents} pricing={pricing} />
    </SettingsCard>
  );
}

interface ResultProps {
  costCents: number;
  /** Price that the user wants to check. 0: the suggested price is used. */
  testedCents: number;
  /**
   * Current values of the form. The suggestion and the split must both get this same object, or
   * the parts wouldn't match the price.
   */
  pricing: PricingSettings;
}

function Result({ costCents, testedCents, pricing }: ResultProps) {
  // Calculated even while another price is tested, because the suggestion is then shown as a
  // comparison below the result.
  const suggestion = suggestPrice(costCents, pricing);
  const isTested = testedCents > 0;
  const priceCents = isTested ? testedCents : suggestion.priceCents;
  // Only reached without a tested price, since a tested one is above zero. A margin that no price
  // can achieve gets its own message; otherwise the user is asked for the cost. A tested price is
  // therefore still analysed when no suggestion exists.
  if (priceCents === null) {
    return (
      <div className="p-4 sm:px-5">
        {suggestion.reason === 'impossible_margin' ? (
          <Notice tone="danger">{suggestion.message}</Notice>
        ) : (
          <p className="text-ink-2 text-label">Informe o custo para ver o preço sugerido.</p>
        )}
      </div>
    );
  }

  const { parts, profitCents, marginPercent } = splitPrice(priceCents, costCents, pricing);
  const label = isTested ? 'Preço testado' : 'Preço sugerido';
  // The margin is null when there is nothing to compare with, such as a margin on cost with a cost
  // of 0. A dash is then shown, and the markup below is hidden to avoid dividing by zero.
  const margin = marginPercent === null ? '-' : percentText(marginPercent);
  return (
    <div
      data-theme="dark"
      className="ink-glow grid grid-cols-1 gap-5 bg-dark-in-card px-4 pt-4 pb-5 text-ink sm:px-5"
    >
      <div>
        <p className="text-ink-2 text-label">{label}</p>
        <p
          className={cx(
            'font-figures font-semibold text-figure-xl tabular-nums wrap-anywhere',
            profitCents > 0 && 'text-accent',
          )}
        >
          {formatMoney(priceCents)}
        </p>
        <p className="flex flex-wrap gap-x-3 text-ink-2 text-label">
          <span>
            Margem real{' '}
            <b className={cx(marginPercent !== null && marginPercent < 0 && 'text-danger')}>
              {margin}
            </b>{' '}
            sobre {pricing.marginMode === 'cost' ? 'o custo' : 'a venda'}
          </span>
          {costCents > 0 && (
            <span>
              Markup <b>{decimalText(priceCents / costCents, 2, 2)}×</b>
            </span>
          )}
        </p>
        {isTested && suggestion.priceCents !== null && (
          <p className="mt-1 text-caption text-ink-3">
            O sugerido para esse custo é {formatMoney(suggestion.priceCents)}.
          </p>
        )}
      </div>
      <PriceParts parts={parts} priceCents={priceCents} profitCents={profitCents} />
      <News>{`${label} ${formatMoney(priceCents)}, margem real ${margin}`}</News>
    </div>
  );
}

/**
 * Announces a new result to screen readers, once they have read out the typed amount. The result at page load isn't
 * announced.
 */
function News({ children: text }: { children: string }) {
  // State keeps the text of the first render, because the initial value is ignored on later ones.
  // Comparing with it keeps the first result silent.
  const [atFirst] = useState(text);
  // The text changes with every keystroke, so the pause has to outlast typing. The extra 100 ms
  // put this message after anything that waits for `typingPauseMs` alone.
  return <Spoken pauseMs={typingPauseMs + 100}>{text !== atFirst && text}</Spoken>;
}

interface PricePartsProps {
  parts: PricePart[];
  priceCents: number;
  /**
   * Zero or negative when nothing is earned. `splitPrice` adds a profit part only for a positive
   * profit, so the list shows the other cases in a row of its own.
   */
  profitCents: number;
}

function PriceParts({ parts, priceCents, profitCents }: PricePartsProps) {
  const sumCents = sumOf(parts, ({ cents }) => cents);
  // With a loss, the parts add up to more than the price. For a cost of R$ 40,00 and a price of R$
  // 30,00 without charges, dividing by the price would make the cost 133 % wide; dividing by the
  // larger sum keeps the bar at 100 %. The list still divides by the price, so its percentages can
  // exceed 100.
  const barCents = Math.max(priceCents, sumCents);
  return (
    <div className="grid grid-cols-1 gap-3">
      <h3 className="font-medium text-label">Para onde vai cada real</h3>
      <div
        role="img"
        aria-label="Divisão do preço entre custo, encargos e lucro"
        className="flex h-3 gap-0.5 overflow-hidden rounded-full"
      >
        {parts
          .filter(({ cents }) => cents > 0)
          .map(({ label, cents, color }) => (
            <span
              key={label}
              className={cx('transition-[width] duration-base', color)}
              style={{ width: `${(cents / barCents) * 100}%` }}
            />
          ))}
      </div>
      <ul className="grid grid-cols-1 gap-2 text-label">
        {parts.map(({ label, cents, color }) => (
          <li key={label} className="flex items-center gap-2 tabular-nums">
            <span aria-hidden="true" className={cx('size-2.5 shrink-0 rounded-full', color)} />
            <span className="grow">{label}</span>
            <span className="text-ink-3">{percentText((cents * 100) / priceCents)}</span>
            <span className="min-w-20 text-right font-medium">{formatMoney(cents)}</span>
          </li>
        ))}
        {profitCents <= 0 && (
          <li className="flex items-center gap-1.5 font-medium text-danger tabular-nums">
            <WarningCircle aria-hidden="true" className="-ml-0.75 size-4 shrink-0" />
            <span className="grow">{profitCents < 0 ? 'Prejuízo' : 'Sem lucro'}</span>
            {formatMoney(profitCents)}
          </li>
        )}
      </ul>
    </div>
  );
}
