/*
 * Renders a class letter as a small coloured badge, which assistive technology announces as an
 * image named, for example, "Classe A".
 */
import type { AbcClass } from '@torvi/contracts';
import { cx } from '@torvi/ui';

/**
 * The Record type makes a missing class a compile error.
 */
const classes: Record<AbcClass, string> = {
  A: 'bg-primary-strong text-surface',
  B: 'bg-primary text-on-primary',
  C: 'bg-primary-soft-2 text-primary-strong',
};

export function AbcClassBadge({ abcClass }: { abcClass: AbcClass }) {
  return (
    <span
      role="img"
      aria-label={`Classe ${abcClass}`}
      className={cx(
        'inline-grid size-6 shrink-0 place-items-center rounded-md font-bold text-caption',
        classes[abcClass],
      )}
    >
      {abcClass}
    </span>
  );
}
