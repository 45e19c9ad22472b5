import type { ComponentProps } from 'react';

/** Colours of all illustrations. They follow the theme through its CSS variables. */
export const ILLUSTRATION_COLORS = {
  primary: 'var(--color-primary, #6B4EFF)',
  blob: 'var(--illo-blob, #EEEAFF)',
  accent: 'var(--color-accent, #C8F169)',
  ink: 'var(--illo-ink, #16161E)',
  gold: 'var(--color-gold, #FFB81C)',
  line: 'var(--illo-line, #E3E3EA)',
  danger: 'var(--color-danger-solid, #C8283A)',
  paper: 'var(--illo-paper, #FFFFFF)',
} as const;

/** SVG attributes for text in an illustration. The text is centered on its `x`. */
export const illustrationText = {
  fontFamily: "'Geist Variable', Geist, system-ui, Arial, sans-serif",
  fontWeight: 700,
  textAnchor: 'middle',
} as const;

export type IllustrationProps = ComponentProps<'svg'>;

/** Draws the background of an illustration. Hidden from screen readers, since the title beside it says the same. */
export function Illustration({ children, ...rest }: IllustrationProps) {
  return (
    <svg
      viewBox="0 0 240 180"
      fill="none"
      className="h-auto w-full"
      role="img"
      aria-hidden="true"
      {...rest}
    >
      <ellipse cx="120" cy="92" rx="104" ry="78" fill={ILLUSTRATION_COLORS.blob} />
      {children}
    </svg>
  );
}
