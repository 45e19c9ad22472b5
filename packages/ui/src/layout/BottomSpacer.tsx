import { cx } from '../lib/cx.ts';

const heights = { md: 'h-24', lg: 'h-32' };

/** Adds space at the end of a page, so that a `BottomBar` doesn't cover its last lines. */
export function BottomSpacer({ size = 'md' }: { size?: keyof typeof heights | undefined }) {
  return (
    <div
      aria-hidden="true"
      className={cx(heights[size], 'flattest:hidden in-data-bars-scroll:flat:hidden')}
    />
  );
}
