/*
 * Paints two people as heads over half-round shoulders, and a tilted card with a tick at the lower
 * right.
 */
import {
  ILLUSTRATION_COLORS as color,
  Illustration,
  type IllustrationProps,
} from './Illustration.tsx';

/** Draws two people and a badge, for a store's team. */
export function IlloTeam(props: IllustrationProps) {
  // The smaller person comes first, so the front one covers part of the shoulders: they span x 112
  // to 180 and 54 to 138. The group tilts card and tick together.
  return (
    <Illustration {...props}>
      <circle cx="146" cy="77" r="17" fill={color.accent} />
      <path d="M112 140a34 34 0 0 1 68 0Z" fill={color.ink} />
      <circle cx="96" cy="70" r="21" fill={color.gold} />
      <path d="M54 146a42 42 0 0 1 84 0Z" fill={color.primary} />
      <g transform="rotate(8 176 122)">
        <rect
          x="158"
          y="102"
          width="38"
          height="46"
          rx="9"
          fill={color.paper}
          stroke={color.line}
          strokeWidth="2.5"
        />
        <path
          d="m168 126 6.5 6.5 12-13"
          stroke={color.primary}
          strokeWidth="5"
          strokeLinecap="round"
          strokeLinejoin="round"
        />
      </g>
    </Illustration>
  );
}
