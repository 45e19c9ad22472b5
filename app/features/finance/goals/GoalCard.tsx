/*
 * Shows one metric's progress towards its monthly target and, when onChange is passed, a field to
 * edit that target. The card keeps no state of its own: an edit goes straight to the caller, and
 * the ring, the texts and the projection are worked out again from the target that comes back as a
 * prop.
 */
import { formatInteger, type GoalProgress, goalPercent, isGoalMet } from '@torvi/contracts';
import { Card, cx, DecimalInput, Field, MoneyInput, ProgressRing } from '@torvi/ui';
import { useMoney } from '#core/money/useMoney.ts';
import { formatPercent } from '../shared/formatPercent.ts';
import type { goalMetrics } from './goalMetrics.ts';

interface GoalCardProps {
  metric: (typeof goalMetrics)[number];
  progress: GoalProgress;
  /**
   * Cents for the money metrics, a plain number for the order count. Null means no target; an
   * emptied or zero money field is also passed on as null.
   */
  target: number | null;
  /**
   * Allows the line about the current pace. That line also needs a projection, a target above zero
   * and a goal not yet met.
   */
  isCurrent: boolean;
  disabled: boolean;
  /** Undefined: the member has no permission to change goals. */
  onChange: ((target: number | null) => void) | undefined;
}

export function GoalCard({
  metric,
  progress,
  target,
  isCurrent,
  disabled,
  onChange,
}: GoalCardProps) {
  const money = useMoney();
  // Decides both how numbers are written and which input is shown. The two must agree: a count
  // goes with whole numbers, the other metrics with cents.
  const isCount = metric.target === 'ordersCount';
  const write = (value: number) => (isCount ? formatInteger(value) : money(value));
  // Null hides the ring. The share can be negative, for example after a loss: at -20 the ring and
  // its visible label are held at 0, while the aria-label still gives -20.
  const share = goalPercent(progress.actual, target);
  const done = isGoalMet(progress.actual, target);
  const { projected } = progress;
  const name = `Meta de ${metric.label.toLowerCase()}`;

  return (
    <Card className="grid content-start gap-4 p-4 sm:p-5">
      {/* This row is as high as the progress ring, which appears once the user types a target. So the field below
          doesn't move. */}
      <div className="flex min-h-21.5 items-start gap-4">
        {share !== null && (
          <ProgressRing
            size={76}
            strokeWidth={7}
            value={Math.max(0, share)}
            tone={done ? 'success' : 'primary'}
            label={formatPercent(Math.max(0, share), { digits: 0 })}
            aria-label={`${metric.label}: ${formatPercent(share, { digits: 0 })}`}
          />
        )}
        <div className="min-w-0">
          <h3 className="font-semibold">{metric.label}</h3>
          <p className="text-caption text-ink-2">{metric.hint}</p>
          <p className="cut font-figures text-figure-lg font-semibold tabular-nums">
            {write(progress.actual)}
          </p>
          {/* Without a target, this text is "Sem meta". It is left out if the field below is shown, because the empty
              field says the same. */}
          {(target !== null || !onChange) && (
            <p className="text-label text-ink-2">
              {target ? `de ${write(target)}` : 'Sem meta'}
              {done && <span className="font-semibold text-success"> · meta batida</span>}
            </p>
          )}
        </div>
      </div>
      {onChange && (
        <Field label={name}>
          {(field) =>
            isCount ? (
              <DecimalInput
                {...field}
                allowEmpty
                decimals={0}
                max={1_000_000}
                suffix=""
                placeholder="Sem meta"
                disabled={disabled}
                value={target}
                onChange={onChange}
              />
            ) : (
              <MoneyInput
                {...field}
                placeholder="Sem meta"
                disabled={disabled}
                value={target}
                onChange={(cents) => onChange(cents || null)}
              />
            )
          }
        </Field>
      )}
      {isCurrent && projected !== null && target && !done ? (
        <p className={cx('text-label', projected >= target ? 'text-success' : 'text-ink-2')}>
          No ritmo atual: {write(projected)} no fim do mês
        </p>
      ) : null}
    </Card>
  );
}
