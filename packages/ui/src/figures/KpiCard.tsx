import type { ReactNode } from 'react';
import { cardClasses } from '../cards/cardClasses.ts';
import { Skeleton } from '../feedback/Skeleton.tsx';
import { IconTile } from '../identity/IconTile.tsx';
import { cx } from '../lib/cx.ts';
import { FigureNotes, type FigureNotesProps } from './FigureNotes.tsx';
import { Sparkline, type SparklineTone } from './Sparkline.tsx';

interface KpiCardProps extends FigureNotesProps {
  label: ReactNode;
  value: ReactNode;
  icon?: ReactNode;
  sparkline?: readonly number[] | undefined;
  /** Colour of the sparkline. Undefined: red if the change is bad news, otherwise the primary colour. */
  sparklineTone?: SparklineTone | undefined;
  loading?: boolean | undefined;
  /** Called when the card is pressed. Present: the whole card is a button. */
  onClick?: (() => void) | undefined;
  className?: string | undefined;
}

export function KpiCard({
  label,
  value,
  icon,
  sparkline = [],
  sparklineTone,
  loading,
  onClick,
  className,
  ...notes
}: KpiCardProps) {
  const { delta, invertDelta } = notes;
  const isBadNews = !!delta && delta > 0 === !!invertDelta;
  const Box = onClick ? 'button' : 'div';
  return (
    <Box
      {...(onClick && { type: 'button', onClick })}
      aria-busy={loading || undefined}
      className={cx(
        cardClasses({ interactive: onClick !== undefined }),
        'k:flex k:w-full k:min-w-0 k:flex-col k:gap-0.5 k:p-4 k:text-left sm:k:px-5',
        className,
      )}
    >
      <span className="flex min-h-9 w-full items-center justify-between gap-3 text-label text-ink-3">
        {label}
        {icon && <IconTile className="size-9 rounded-md [&_svg]:size-5">{icon}</IconTile>}
      </span>
      {loading ? (
        <>
          <Skeleton className="my-1 h-6 w-32 max-w-full" />
          <Skeleton className="my-0.75 h-3 w-20" />
        </>
      ) : (
        <>
          {/* The text gets smaller in narrow cards, so that amounts aren't cut off. */}
          <span className="@container w-full">
            <span className="cut block font-figures text-figure-kpi font-semibold tabular-nums sm:text-figure-kpi-lg @max-[15rem]:text-figure-stat @max-[11rem]:text-figure-lg @max-[9rem]:text-figure-md">
              {value}
            </span>
          </span>
          <FigureNotes {...notes} />
          {sparkline.length > 1 && (
            <span className="mt-auto block w-full pt-2.5">
              <Sparkline
                data={sparkline}
                height={40}
                tone={sparklineTone ?? (isBadNews ? 'danger' : 'primary')}
              />
            </span>
          )}
        </>
      )}
    </Box>
  );
}
