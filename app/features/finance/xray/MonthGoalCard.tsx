/*
 * Shows how far the month has come towards its goals, with one tile per goal that has a target.
 * `MonthGoalCard` first settles whether there are goals at all, and otherwise offers a link to set
 * them, or nothing to users who can't manage finances. With goals, it walks through `goalMetrics`,
 * picks the matching progress item from the report and passes it to `GoalTile`. The tile chooses
 * between a count and money, and between the achieved note and the projection.
 */
import { formatInteger, monthName, type XrayGoalItem, type XrayReport } from '@torvi/contracts';
import { Card, CardHeader, cx, IconTile, ProgressRing } from '@torvi/ui';
import { Link } from 'react-router';
import { useMoney } from '#core/money/useMoney.ts';
import { paths, withQuery } from '#core/navigation/paths.ts';
import { TextLink } from '#core/navigation/TextLink.tsx';
import { usePermission } from '#core/session/usePermission.ts';
import Target from '~icons/ph/target';
import { goalMetrics } from '../goals/goalMetrics.ts';
import { formatPercent } from '../shared/formatPercent.ts';

/** Shows the progress towards the month's goals. Without goals, links to the page where they can be set. */
export function MonthGoalCard({ report }: { report: XrayReport }) {
  const canManage = usePermission('finance.manage');
  const { goal, month, isCurrentMonth } = report;
  // Carries the month along, so both the invitation and the "Metas" link lead to the goals of the
  // month on screen.
  const address = withQuery(paths.goals, { mes: month });

  if (!goal.goal) {
    // Someone without the permission couldn't act on the invitation, so the card disappears for
    // them. Existing goals are shown regardless of this permission.
    if (!canManage) return null;
    return (
      <Link
        to={address}
        className="flex items-center gap-3 rounded-2xl border border-dashed border-line-strong px-4 py-3.5 transition-colors duration-fast hover:bg-surface sm:px-5"
      >
        <IconTile className="size-9 rounded-md [&_svg]:size-5">
          <Target />
        </IconTile>
        <span className="min-w-0">
          <span className="block font-medium">Defina a meta de {monthName(month)}</span>
          <span className="block text-caption text-ink-3">
            Faturamento, lucro, ticket médio e pedidos, com a projeção pelo ritmo do mês.
          </span>
        </span>
      </Link>
    );
  }

  // `progress` names the field of `goal` to read and doubles as the React key. Just null targets
  // are dropped, so a target of 0 still gets a tile. The number left decides the layout on wider
  // screens: one fills the row, two sit side by side, and with three the last spans both columns
  // to leave no gap.
  const items = goalMetrics
    .map(({ progress, label }) => ({ key: progress, label, item: goal[progress] }))
    .filter(({ item }) => item.target !== null);
  return (
    <Card>
      <CardHeader
        title={`Meta de ${monthName(month)}`}
        subtitle={
          isCurrentMonth ? `Dia ${goal.daysElapsed} de ${goal.daysInMonth}` : 'Mês encerrado'
        }
        action={
          <TextLink to={address} arrow className="text-label">
            Metas
          </TextLink>
        }
        className="pb-3.5"
      />
      <ul
        className={cx(
          'grid gap-px border-t border-line bg-line *:bg-surface',
          items.length > 1 && 'sm:grid-cols-2',
          items.length === 3 && 'sm:*:last:col-span-2',
        )}
      >
        {items.map(({ key, label, item }) => (
          <GoalTile
            key={key}
            label={label}
            item={item}
            isCount={key === 'orders'}
            isCurrentMonth={isCurrentMonth}
          />
        ))}
      </ul>
    </Card>
  );
}

interface GoalTileProps {
  label: string;
  item: XrayGoalItem;
  /** True: the values are a number of orders. False: they are amounts in cents. */
  isCount: boolean;
  /**
   * Permits the projection, which has no use once the month is over.
   */
  isCurrentMonth: boolean;
}

/**
 * An achieved goal shows "Meta batida" and no projection. Otherwise the projection needs the
 * current month and a non-null value.
 */
function GoalTile({ label, item, isCount, isCurrentMonth }: GoalTileProps) {
  const money = useMoney();
  // Keeps actual, target and projected values in the same unit, so a count of orders is never
  // written as money.
  const write = (value: number) => (isCount ? formatInteger(value) : money(value));
  // `target` is still nullable by type, although the parent has filtered out the null ones; the
  // fallback to 0 in the markup satisfies the type.
  const { actual, target, projected, achieved } = item;
  // A missing percentage is drawn as an empty ring. A negative one, such as -12 after a loss, also
  // draws the ring and its label at 0 but turns it to the danger tone, while the `aria-label`
  // keeps the real -12.
  const percent = item.percent ?? 0;
  return (
    <li className="flex min-w-0 items-center gap-4 px-4 py-3 sm:px-5">
      <ProgressRing
        size={72}
        strokeWidth={7}
        value={Math.max(0, percent)}
        tone={achieved ? 'success' : percent < 0 ? 'danger' : 'primary'}
        label={formatPercent(Math.max(0, percent), { digits: 0 })}
        aria-label={`${label}: ${formatPercent(percent, { digits: 0 })} da meta`}
      />
      <div className="min-w-0 text-caption text-ink-3">
        <p>{label}</p>
        <p
          className={cx(
            'font-figures text-title font-semibold tabular-nums',
            actual < 0 ? 'text-danger' : 'text-ink',
          )}
        >
          {write(actual)}
        </p>
        <p>meta {write(target ?? 0)}</p>
        {achieved ? (
          <p className="font-semibold text-success">Meta batida</p>
        ) : (
          isCurrentMonth &&
          projected !== null && (
            <p>
              No ritmo atual{' '}
              <strong className="font-semibold whitespace-nowrap text-ink tabular-nums">
                {write(projected)}
              </strong>
            </p>
          )
        )}
      </div>
    </li>
  );
}
