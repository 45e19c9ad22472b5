import type { ComponentProps, ReactNode } from 'react';
import Check from '~icons/ph/check-bold';
import X from '~icons/ph/x-bold';
import { cx } from '../lib/cx.ts';
import { type ChipLook, chipClasses } from './chipClasses.ts';

interface ChipProps extends ChipLook, Omit<ComponentProps<'button'>, 'onClick'> {
  onClick?: (() => void) | undefined;
  /** Removes the chip. Present: the chip has a button with an X. */
  onRemove?: (() => void) | undefined;
  removeLabel?: string | undefined;
  icon?: ReactNode;
  /** Whether a selected chip without an icon shows a check mark. Without it, the chip keeps its width. */
  hasCheckMark?: boolean | undefined;
}

const pressClasses = 'k:touch-area active:k:scale-97 motion-reduce:active:k:scale-100';

/** Shows a filter, a quick choice, or a value that can be removed. */
export function Chip({
  tone,
  size,
  selected,
  onClick,
  onRemove,
  removeLabel = 'Remover',
  icon,
  hasCheckMark = true,
  disabled,
  type = 'button',
  className,
  children,
  ...rest
}: ChipProps) {
  const look = cx(
    chipClasses({ tone, size, selected }),
    onClick && !selected && !tone && 'hover:k:text-ink hover:k:inset-ring-control',
    disabled && 'k:pointer-events-none k:opacity-45',
  );
  const content = (
    <>
      {selected && !icon && hasCheckMark ? <Check aria-hidden="true" /> : icon}
      {children}
    </>
  );

  if (onClick && !onRemove) {
    return (
      <button
        {...rest}
        type={type}
        aria-pressed={selected}
        disabled={disabled}
        onClick={onClick}
        className={cx(look, pressClasses, className)}
      >
        {content}
      </button>
    );
  }

  return (
    <span className={cx(look, onRemove && 'k:pr-1.5', className)}>
      {onClick ? (
        <button
          type="button"
          aria-pressed={selected}
          disabled={disabled}
          onClick={onClick}
          className="touch-area flex items-center gap-[inherit] rounded-full"
        >
          {content}
        </button>
      ) : (
        content
      )}
      {onRemove && (
        <button
          type="button"
          aria-label={removeLabel}
          disabled={disabled}
          onClick={onRemove}
          // The hit area extends outwards, so that it covers little of the chip's text.
          className="relative grid size-5 place-items-center rounded-full transition-colors duration-fast after:absolute after:-inset-y-3 after:-right-3.5 after:-left-2.5 hover:bg-current/15 [&>svg]:size-3.5"
        >
          <X aria-hidden="true" />
        </button>
      )}
    </span>
  );
}
