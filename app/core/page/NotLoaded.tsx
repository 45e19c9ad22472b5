import { cx } from '@torvi/ui';

/** Shows that a part of a page could not be loaded. For parts that load again automatically or at the next visit. */
export function NotLoaded({ className }: { className?: string | undefined }) {
  return <p className={cx('text-ink-2 text-label', className)}>Não foi possível carregar agora.</p>;
}
