import { cx } from '../lib/cx.ts';

interface WordmarkProps {
  /** Colour of the text: `light` for dark backgrounds. */
  tone?: 'dark' | 'light' | undefined;
  name?: string | undefined;
  /** Classes, including one for the text size. */
  className?: string | undefined;
}

export function Wordmark({ tone = 'dark', name = 'torvi', className }: WordmarkProps) {
  const isLight = tone === 'light';
  return (
    <span
      className={cx(
        'k:inline-block k:font-sans k:leading-none k:font-[700] k:tracking-[-0.04em]',
        isLight ? 'k:text-on-dark' : 'k:text-ink',
        className,
      )}
    >
      {name.toLowerCase()}
      <span className={isLight ? 'text-accent' : 'text-brand'}>.</span>
    </span>
  );
}
