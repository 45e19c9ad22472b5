import { sumOf } from '@torvi/contracts';
import { cardClasses, cx, Eyebrow } from '@torvi/ui';
import { type ReactNode, useId } from 'react';
import Info from '~icons/ph/info';
import { GrowBar } from '../shared/GrowBar.tsx';

interface AnswerCardProps {
  eyebrow: string;
  icon: ReactNode;
  /** Question that the card answers. */
  title: string;
  /** Amount that answers the question, with a line of text below. */
  answer: ReactNode;
  /** Explanation of how the amount is calculated. */
  explanation: string;
  /** Uses a dark background, for the month's most important answer. */
  onInk?: boolean | undefined;
  /** Content below the answer: two elements, one for each of two grid rows, or one element that spans both rows. */
  children: ReactNode;
}

export function AnswerCard({
  eyebrow,
  icon,
  title,
  answer,
  explanation,
  onInk = false,
  children,
}: AnswerCardProps) {
  const titleId = useId();
  return (
    <section
      aria-labelledby={titleId}
      data-theme={onInk ? 'dark' : undefined}
      className={cx(
        'grid grid-cols-1 px-4 pt-4 pb-3.5 xl:row-span-4 xl:grid-rows-subgrid lg:px-5',
        onInk ? 'rounded-2xl bg-dark text-ink ink-glow' : cardClasses(),
      )}
    >
      <div>
        <div className="flex items-center justify-between gap-2 text-ink-3 [&_svg]:size-4.5">
          <Eyebrow>{eyebrow}</Eyebrow>
          <span aria-hidden="true">{icon}</span>
        </div>
        <h3 id={titleId} className="mt-1 font-medium text-ink-2">
          {title}
        </h3>
        {answer}
      </div>
      {children}
      <p className="mt-3.5 flex gap-2 border-t border-line pt-3 text-caption text-ink-3">
        <Info aria-hidden="true" className="mt-px size-4 shrink-0" />
        {explanation}
      </p>
    </section>
  );
}

interface AmountLine {
  key: string;
  label: ReactNode;
  amount: ReactNode;
}

export function AmountLines({ lines }: { lines: readonly AmountLine[] }) {
  if (lines.length === 0) return null;
  return (
    <ul className="divide-y divide-line">
      {lines.map(({ key, label, amount }) => (
        <li key={key} className="flex items-baseline justify-between gap-3 py-1.25 text-label">
          <span className="min-w-0 text-ink-2 wrap-anywhere">{label}</span>
          <span className="shrink-0 font-figures text-body font-medium tabular-nums">{amount}</span>
        </li>
      ))}
    </ul>
  );
}

interface SplitBarProps {
  parts: readonly { value: number; className: string }[];
  /** Description of the bar for screen readers. */
  label: string;
}

/** Shows how a total is divided, as one bar. Parts of zero or less are left out. */
export function SplitBar({ parts, label }: SplitBarProps) {
  const total = sumOf(parts, ({ value }) => Math.max(0, value));
  return (
    <div
      role="img"
      aria-label={label}
      className="flex h-2 gap-0.5 overflow-clip rounded-full bg-surface-3"
    >
      {parts.map(
        ({ value, className }, place) =>
          value > 0 && (
            <div key={className} style={{ width: `${(value / total) * 100}%` }}>
              <GrowBar className={className} delay={0.15 + 0.1 * place} />
            </div>
          ),
      )}
    </div>
  );
}
