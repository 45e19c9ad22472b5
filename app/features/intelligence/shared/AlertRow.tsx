/*
 * Turns an alert into a row with an icon, a title and an optional body. The severity sets the tone
 * and the spoken prefix, while the alert's id may replace the icon. The same content is then
 * wrapped in a link or, without a target, in a plain block.
 */
import { type AlertSeverity, entryOf, type IntelligenceAlert } from '@torvi/contracts';
import { cx, IconTile } from '@torvi/ui';
import type { ReactNode } from 'react';
import { Link } from 'react-router';
import { useMaskAmounts } from '#core/money/useMaskAmounts.ts';
import CalendarBlank from '~icons/ph/calendar-blank-fill';
import Camera from '~icons/ph/camera-fill';
import CaretRight from '~icons/ph/caret-right-bold';
import Info from '~icons/ph/info-fill';
import Package from '~icons/ph/package-fill';
import WarningCircle from '~icons/ph/warning-circle-fill';
import Warning from '~icons/ph/warning-fill';

const severities: Record<AlertSeverity, { icon: ReactNode; spoken: string }> = {
  danger: { icon: <WarningCircle />, spoken: 'Urgente' },
  warning: { icon: <Warning />, spoken: 'Atenção' },
  info: { icon: <Info />, spoken: 'Aviso' },
};

/** Icons of certain alerts, by alert id. Other alerts show the icon of their severity. */
const subjects: Readonly<Record<string, ReactNode>> = {
  bills_overdue: <CalendarBlank />,
  bills_due: <CalendarBlank />,
  low_stock: <Package />,
  without_photo: <Camera />,
};

interface AlertRowProps {
  alert: IntelligenceAlert;
  /** Whether texts are cut after two lines, for alerts that are shown side by side. */
  brief?: boolean | undefined;
  className?: string | undefined;
}

/** Shows an alert that links to the page where the user can solve the problem. */
export function AlertRow({ alert, brief, className }: AlertRowProps) {
  // Both title and body go through this function, because amounts can be part of their text.
  const shown = useMaskAmounts();
  // The type doesn't guard against a severity unknown at run time. Without this fallback to
  // `info`, the destructuring below would throw.
  const severity = alert.severity in severities ? alert.severity : 'info';
  const { icon, spoken } = severities[severity];
  // Spans are inline by default, so the uncut variant needs `block` to put the body under the
  // title.
  const lines = brief ? 'line-clamp-2' : 'block';
  const classes = cx('flex items-start gap-3 text-label', className);
  // An overdue bill with severity `danger` shows the calendar in the danger tone: the id changes
  // only the icon, never the tone or the spoken word.
  const content = (
    <>
      <IconTile tone={severity} className="size-9 shrink-0 rounded-lg [&_svg]:size-5">
        {entryOf(subjects, alert.id) ?? icon}
      </IconTile>
      <span className="min-w-0 grow text-pretty">
        <span className="sr-only">{spoken}: </span>
        <span className={cx('font-semibold', lines)}>{shown(alert.title)}</span>
        {alert.body && (
          <span className={cx('mt-0.5 text-caption text-ink-3', lines)}>{shown(alert.body)}</span>
        )}
      </span>
    </>
  );
  // An empty link counts as none; the row then has no caret or hover effect to suggest a click.
  if (!alert.link) return <div className={classes}>{content}</div>;
  return (
    <Link
      to={alert.link}
      className={cx(classes, '-outline-offset-2 transition-colors hover:bg-surface-2')}
    >
      {content}
      <CaretRight aria-hidden="true" className="mt-0.75 size-3.5 shrink-0 text-ink-3" />
    </Link>
  );
}
