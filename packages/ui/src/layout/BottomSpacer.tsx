import { cx } from '../lib/cx.ts';

const heights = { md: 'h-24', lg: 'h-32' };

/** Ends a page whose last lines a `BottomBar` would cover. */
export function BottomSpacer({ size = 'md' }: { size?: keyof typeof heights | undefined }) {
  return (
    <div
      aria-hidden="true"
      className={cx(heights[size], 'flattest:hidden in-data-bars-scroll:flat:hidden')}
    />
  );
}
