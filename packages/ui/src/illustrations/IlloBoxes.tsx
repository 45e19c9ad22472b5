/*
 * Paints a loaded hand truck behind a van, both standing on one ground line. The coordinates are
 * fixed, except that `Wheel` derives its height from its radius, so that wheels of different sizes
 * touch the same ground.
 */
import {
  ILLUSTRATION_COLORS as color,
  Illustration,
  type IllustrationProps,
} from './Illustration.tsx';

/** Draws a van and a hand truck with two boxes, for purchases and stock. */
export function IlloBoxes(props: IllustrationProps) {
  // Order matters here: the wheels follow the van's body to cover its lower edge, and the tape
  // follows the boxes it lies on.
  return (
    <Illustration {...props}>
      <path d="M26 148h188" stroke={color.line} strokeWidth="4" strokeLinecap="round" />

      <path
        d="M40 66h62a8 8 0 0 1 8 8v8h15a9 9 0 0 1 8 5l11 20a9 9 0 0 1 1 4v18a8 8 0 0 1-8 8H40a8 8 0 0 1-8-8V74a8 8 0 0 1 8-8Z"
        fill={color.primary}
      />
      <path d="M117 91h6a5 5 0 0 1 4.4 2.6L134 107h-17Z" fill={color.paper} />
      <path d="M46 84h42M46 96h24" stroke={color.accent} strokeWidth="5" strokeLinecap="round" />
      <Wheel x={60} />
      <Wheel x={120} />

      <rect x="160" y="104" width="36" height="32" rx="4" fill={color.gold} />
      <rect x="166" y="76" width="30" height="26" rx="4" fill={color.gold} />
      <path d="M178 104v10M181 76v9" stroke={color.paper} strokeWidth="7" />
      <path
        d="M158 139h42V66a7 7 0 0 1 7-7h5"
        stroke={color.ink}
        strokeWidth="5"
        strokeLinecap="round"
        strokeLinejoin="round"
      />
      <Wheel x={200} radius={8} />
    </Illustration>
  );
}

/**
 * `x` is the centre of the wheel. The outline in the background's colour sets the wheel off from
 * the body behind it.
 */
function Wheel({ x, radius = 12 }: { x: number; radius?: number }) {
  // The ground line is 4 thick around y 148, so its upper edge is at 146. A radius of 12 puts the
  // centre at 134, a radius of 8 at 138.
  const y = 146 - radius;
  return (
    <>
      <circle cx={x} cy={y} r={radius} fill={color.ink} stroke={color.blob} strokeWidth="3" />
      <circle cx={x} cy={y} r={radius / 3} fill="#FFFFFF" />
    </>
  );
}
