/*
 * Paints two tilted tickets with discount labels. `Ticket` supplies the shape, and the caller
 * supplies its place, colour and label, which is drawn in the ticket's own coordinates and so
 * moves and tilts with it.
 */
import type { ComponentProps } from 'react';
import {
  ILLUSTRATION_COLORS as color,
  Illustration,
  type IllustrationProps,
  illustrationText,
} from './Illustration.tsx';

/**
 * Draws two discount coupons.
 */
export function IlloCoupons(props: IllustrationProps) {
  // SVG applies the rightmost transform first: each ticket turns around its middle, 60 and 28, and
  // is then moved into place.
  return (
    <Illustration {...props}>
      <Ticket transform="translate(38 30) rotate(-10 60 28)" fill={color.accent}>
        <text
          x="79"
          y="38"
          fontSize="27"
          fill="var(--color-on-accent, #0E0E14)"
          {...illustrationText}
        >
          10%
        </text>
      </Ticket>
      <Ticket transform="translate(80 94) rotate(6 60 28)" fill={color.primary}>
        <text x="79" y="38" fontSize="27" fill="#FFFFFF" {...illustrationText}>
          -20%
        </text>
      </Ticket>
    </Illustration>
  );
}

/**
 * The shape is 120 by 56 units. Props other than `fill` and `children` go to the group, so
 * `transform` also affects the label.
 */
function Ticket({ fill, children, ...place }: ComponentProps<'g'>) {
  // Both notches are centred on x 32, where the dotted line runs. Dashes of length 1 with round
  // caps appear as dots.
  return (
    <g {...place}>
      <path
        d="M10 0h15a7 7 0 0 0 14 0h71a10 10 0 0 1 10 10v36a10 10 0 0 1-10 10H39a7 7 0 0 0-14 0H10A10 10 0 0 1 0 46V10A10 10 0 0 1 10 0Z"
        fill={fill}
        stroke={color.blob}
        strokeWidth="4"
      />
      <path
        d="M32 14v30"
        stroke={color.blob}
        strokeWidth="3"
        strokeLinecap="round"
        strokeDasharray="1 7"
      />
      {children}
    </g>
  );
}
