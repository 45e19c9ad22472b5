import { cx } from '@torvi/ui';
import type { ReactNode } from 'react';

interface CountedHintProps {
  /** What is typed so far. */
  value: string;
  max: number;
  children?: ReactNode;
}

/** The hint of a text field, with the room that is left: "24/200". It warns as that gets short. */
export function CountedHint({ value: { length }, max, children }: CountedHintProps) {
  return (
    <span className="flex gap-3">
      <span className="grow">{children}</span>
      <span
        className={cx(
          'shrink-0 tabular-nums',
          length > max ? 'font-bold text-danger' : length > 0.9 * max && 'text-warning',
        )}
      >
        {length}/{max}
      </span>
    </span>
  );
}
