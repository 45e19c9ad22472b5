import { cx } from '@torvi/ui';

/** A part of a page that could not be loaded. It is tried again by itself, or with the next visit. */
export function NotLoaded({ className }: { className?: string | undefined }) {
  return <p className={cx('text-ink-2 text-label', className)}>Não foi possível carregar agora.</p>;
}
