/*
 * Paints a cloud with a red diagonal strike and a small dot beside it, all from fixed coordinates.
 */
import {
  ILLUSTRATION_COLORS as color,
  Illustration,
  type IllustrationProps,
} from './Illustration.tsx';

/** Draws a crossed-out cloud, for when the server can't be reached. */
export function IlloOffline(props: IllustrationProps) {
  // The wide stroke must come before the red one. It is 16 wide against 8, so it cuts a gap of 4
  // into the cloud's outline on both sides.
  return (
    <Illustration {...props}>
      <path
        d="M84 126a26 26 0 0 1-4-51.7 36 36 0 0 1 68-11.3 32 32 0 0 1 14 63Z"
        fill={color.paper}
        stroke={color.line}
        strokeWidth="3"
        strokeLinejoin="round"
      />
      <path d="m76 142 92-92" stroke={color.paper} strokeWidth="16" strokeLinecap="round" />
      <path d="m76 142 92-92" stroke={color.danger} strokeWidth="8" strokeLinecap="round" />
      <circle cx="186" cy="56" r="7" fill={color.gold} />
    </Illustration>
  );
}
