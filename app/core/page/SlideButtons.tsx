import { cx, IconButton, type IconButtonProps } from '@torvi/ui';
import type { ReactNode } from 'react';
import CaretLeft from '~icons/ph/caret-left-bold';
import CaretRight from '~icons/ph/caret-right-bold';

interface SlideButtonsProps extends Pick<IconButtonProps, 'variant' | 'size'> {
  current: number;
  count: number;
  onGo: (slide: number) => void;
  className?: string;
  /** Content beside the dots. */
  children?: ReactNode;
}

/** Shows the controls of a carousel: previous, next, and a dot for each slide. */
export function SlideButtons({
  current,
  count,
  onGo,
  className,
  children,
  ...look
}: SlideButtonsProps) {
  return (
    <div className={cx('flex items-center', className)}>
      <IconButton
        {...look}
        aria-label="Anterior"
        disabled={current === 0}
        onClick={() => onGo(current - 1)}
      >
        <CaretLeft />
      </IconButton>
      <span aria-hidden="true" className="flex">
        {Array.from({ length: count }, (_, slide) => (
          <button
            // biome-ignore lint/suspicious/noArrayIndexKey: a dot is its place
            key={slide}
            type="button"
            tabIndex={-1}
            onClick={() => onGo(slide)}
            className="grid h-11 w-8 place-items-center"
          >
            <span
              className={cx(
                'h-2 rounded-full transition-[width,background-color] duration-base motion-reduce:transition-none',
                slide === current ? 'w-6 bg-primary' : 'w-2 bg-control',
              )}
            />
          </button>
        ))}
      </span>
      {children}
      <IconButton
        {...look}
        aria-label="Próximo"
        disabled={current === count - 1}
        onClick={() => onGo(current + 1)}
      >
        <CaretRight />
      </IconButton>
    </div>
  );
}
