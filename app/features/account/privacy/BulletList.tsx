/*
 * Shows texts as a bulleted list; each text is also its React key, so no two items may be equal.
 */
import { cx } from '@torvi/ui';

interface BulletListProps {
  items: readonly string[];
  className?: string;
}

export function BulletList({ items, className }: BulletListProps) {
  return (
    <ul
      className={cx(
        'grid list-disc gap-1.5 pl-5 text-label text-ink-2 marker:text-ink-3',
        className,
      )}
    >
      {items.map((item) => (
        <li key={item}>{item}</li>
      ))}
    </ul>
  );
}
