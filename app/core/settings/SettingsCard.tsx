import {
  cardClasses,
  cx,
  IconTile,
  SwitchRow,
  type SwitchRowProps,
  unbrokenFigures,
} from '@torvi/ui';
import type { ReactNode } from 'react';

interface SettingsCardProps {
  /** Id of the card, for links with a hash. */
  id?: string | undefined;
  icon?: ReactNode;
  title?: ReactNode;
  description?: ReactNode;
  /** Label right after the title. */
  badge?: ReactNode;
  /** Control at the right edge, or below the title if there is no room. */
  action?: ReactNode;
  /** Switch that turns the card's feature on. The card's fields are visible only while the feature is on. */
  power?: SwitchRowProps | undefined;
  /** Whether the content consists of rows that reach the edges of the card. */
  flush?: boolean | undefined;
  className?: string | undefined;
  children?: ReactNode;
}

export function SettingsCard({
  id,
  icon,
  title,
  description,
  badge,
  action,
  power,
  flush,
  className,
  children,
}: SettingsCardProps) {
  const rowClasses = 'px-4 sm:px-5';
  return (
    <section id={id} className={cx(cardClasses(), 'link-target divide-y divide-line', className)}>
      {title && (
        <header
          className={cx(rowClasses, 'flex flex-wrap items-center gap-x-3.5 gap-y-2.5 py-3.5')}
        >
          <div className="flex min-w-0 grow basis-60 items-center gap-3.5">
            {icon && (
              <IconTile tone="neutral" className="size-10 rounded-lg [&_svg]:size-5">
                {icon}
              </IconTile>
            )}
            <div className="min-w-0 grow">
              <div className="flex flex-wrap items-center gap-x-2">
                <h2 className="font-semibold text-title wrap-anywhere">{title}</h2>
                {badge}
              </div>
              {description && (
                <p className="text-caption text-ink-3">{unbrokenFigures(description)}</p>
              )}
            </div>
          </div>
          {action}
        </header>
      )}
      {power && <SwitchRow {...power} className={rowClasses} />}
      {children && power?.checked !== false && (
        <div
          className={cx(
            power && 'animate-appear motion-reduce:animate-none',
            flush
              ? 'divide-y divide-line [&>label]:px-4 sm:[&>label]:px-5'
              : 'grid grid-cols-1 gap-4 p-4 sm:px-5',
          )}
        >
          {children}
        </div>
      )}
    </section>
  );
}
