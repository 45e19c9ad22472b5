import { sumOf } from '@torvi/contracts';
import { cardClasses, cx, Eyebrow } from '@torvi/ui';
import { type ReactNode, useId } from 'react';
import Info from '~icons/ph/info';
import { GrowBar } from '../shared/GrowBar.tsx';

interface AnswerCardProps {
  eyebrow: string;
  icon: ReactNode;
  /** The question. */
  title: string;
  /** The amount that answers it, and a line under it. */
  answer: ReactNode;
  /** The rule by which it counts. */
  explanation: string;
  /** The finding of the month stands on ink. */
  onInk?: boolean | undefined;
  /** Two blocks, or one that takes the room of both. */
  children: ReactNode;
}

/** One of the month's questions and its answer. */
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

/** What an amount is made of. */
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
  /** What it shows, in words. */
  label: string;
}

/** A whole and its parts. What is 0 or less takes no room. */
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
