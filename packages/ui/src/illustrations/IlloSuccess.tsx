/*
 * Paints six tilted squares around a large disc with a white tick. The squares come from a table,
 * and the disc and tick are fixed.
 */
import {
  ILLUSTRATION_COLORS as color,
  Illustration,
  type IllustrationProps,
} from './Illustration.tsx';

/**
 * `x` and `y` are the centre of a square and `turn` its angle in degrees, clockwise if positive.
 * `x` is also the React key, so it must be unique.
 */
const confetti = [
  { x: 52, y: 50, turn: 18, fill: color.gold },
  { x: 84, y: 22, turn: -20, fill: color.accent },
  { x: 190, y: 58, turn: 24, fill: color.accent },
  { x: 162, y: 26, turn: 12, fill: color.gold },
  { x: 46, y: 116, turn: -14, fill: color.danger },
  { x: 192, y: 118, turn: -24, fill: color.primary },
];

/** Draws a check mark with confetti. */
export function IlloSuccess(props: IllustrationProps) {
  // Half the side is subtracted for the corner: the first square starts at 46 and 44, then turns
  // around 52 and 50.
  return (
    <Illustration {...props}>
      {confetti.map(({ x, y, turn, fill }) => (
        <rect
          key={x}
          x={x - 6}
          y={y - 6}
          width="12"
          height="12"
          rx="3"
          fill={fill}
          transform={`rotate(${turn} ${x} ${y})`}
        />
      ))}
      <circle cx="120" cy="92" r="48" fill={color.primary} />
      <path
        d="m98 94 15 15 30-33"
        stroke="#FFFFFF"
        strokeWidth="12"
        strokeLinecap="round"
        strokeLinejoin="round"
      />
    </Illustration>
  );
}
