/*
 * Renders one row: leading content, a title with a badge, a subtitle, trailing content and an
 * arrow. `onClick` decides most of its behaviour: it makes the row a `button` unless `as` names
 * something else, adds the hover and pressed styles, and shows the arrow unless `chevron` is set.
 */
import type { ElementType, ReactNode } from 'react';
import CaretRight from '~icons/ph/caret-right-bold';
import { cx } from '../lib/cx.ts';

interface ListItemProps {
  leading?: ReactNode;
  title: ReactNode;
  subtitle?: ReactNode;
  badge?: ReactNode;
  trailing?: ReactNode;
  onClick?: (() => void) | undefined;
  /** Arrow at the right. By default, rows with `onClick` have one. */
  chevron?: boolean | undefined;
  danger?: boolean | undefined;
  /**
   * Passed on only when the row is a `button`; a `div` or a component given in `as` doesn't
   * receive it.
   */
  disabled?: boolean | undefined;
  /**
   * Wins over the choice made from `onClick`. A component given here has to accept `onClick`,
   * `className` and children.
   */
  as?: ElementType | undefined;
  className?: string | undefined;
}

/** Shows a row of a `ListGroup`. With `onClick`, the whole row is a button. */
export function ListItem({
  leading,
  title,
  subtitle,
  badge,
  trailing,
  onClick,
  chevron = onClick !== undefined,
  danger,
  disabled,
  as,
  className,
}: ListItemProps) {
  const Row = as ?? (onClick ? 'button' : 'div');
  // Tests the element rather than `onClick`, so `as="button"` counts too. Without `type:
  // 'button'`, pressing a row inside a form would submit the form.
  const isButton = Row === 'button';
  return (
    <Row
      {...(isButton && { type: 'button', disabled })}
      onClick={onClick}
      className={cx(
        'k:group k:flex k:min-h-14 k:w-full k:items-center k:gap-3 k:px-4 k:py-2.5 k:text-left k:-outline-offset-2',
        onClick &&
          'k:transition-colors k:duration-fast hover:k:bg-surface-2 active:k:bg-surface-3 k:disabled:pointer-events-none k:disabled:opacity-45',
        className,
      )}
    >
      {leading && (
        <span className={cx('shrink-0 [&>svg]:size-5', danger ? 'text-danger' : 'text-ink-3')}>
          {leading}
        </span>
      )}
      <span className="min-w-0 grow">
        <span className="flex items-center gap-2">
          <span className={cx('cut font-medium', danger && 'text-danger')}>{title}</span>
          {badge}
        </span>
        {subtitle && <span className="cut block text-caption text-ink-3">{subtitle}</span>}
      </span>
      {trailing && <span className="shrink-0 text-right text-label text-ink-3">{trailing}</span>}
      {chevron && (
        <CaretRight
          aria-hidden="true"
          className="size-4 shrink-0 text-ink-3 transition-transform duration-fast group-hover:translate-x-0.5 motion-reduce:transform-none"
        />
      )}
    </Row>
  );
}
