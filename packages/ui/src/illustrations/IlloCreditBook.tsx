/*
 * Paints a notebook on the left, struck through in red, and a phone on the right with a customer's
 * picture, a debt label and a check badge. The label is fixed Portuguese text, "owes R$ 90", and
 * doesn't come from data. The parts overlap on purpose, so their order in the source decides what
 * stays visible.
 */
import {
  ILLUSTRATION_COLORS as color,
  Illustration,
  type IllustrationProps,
  illustrationText,
} from './Illustration.tsx';

/** Draws a crossed-out paper notebook beside a phone that shows what a customer owes. */
export function IlloCreditBook(props: IllustrationProps) {
  // The notebook turns around its own middle, 74 and 94, together with its lines and rings. The
  // strike stays outside that group, so the tilt doesn't affect it. It is painted twice along the
  // same path: 13 wide in the paper colour, then 7 wide in red, which leaves a margin of 3 on both
  // sides. The debt label is 8 units wider than the phone on each side.
  return (
    <Illustration {...props}>
      <g transform="rotate(-10 74 94)">
        <rect
          x="42"
          y="52"
          width="64"
          height="84"
          rx="8"
          fill={color.paper}
          stroke={color.line}
          strokeWidth="2.5"
        />
        <path
          d="M62 72h32M62 86h32M62 100h32M62 114h18"
          stroke={color.line}
          strokeWidth="5"
          strokeLinecap="round"
        />
        <path
          d="M38 68h9M38 86h9M38 104h9M38 122h9"
          stroke={color.ink}
          strokeWidth="4"
          strokeLinecap="round"
        />
      </g>
      <path d="m38 128 70-70" stroke={color.paper} strokeWidth="13" strokeLinecap="round" />
      <path d="m38 128 70-70" stroke={color.danger} strokeWidth="7" strokeLinecap="round" />

      <rect x="124" y="28" width="72" height="126" rx="14" fill={color.ink} />
      <rect x="130" y="34" width="60" height="114" rx="9" fill={color.paper} />
      <circle cx="160" cy="62" r="15" fill={color.gold} />
      <circle cx="160" cy="58" r="5" fill={color.ink} />
      <path d="M151 70a9 9 0 0 1 18 0Z" fill={color.ink} />
      <path d="M144 87h32" stroke={color.line} strokeWidth="6" strokeLinecap="round" />
      <rect x="116" y="98" width="88" height="25" rx="12.5" fill={color.primary} />
      <text x="160" y="115" fontSize="13.5" fill="#FFFFFF" {...illustrationText}>
        Deve R$ 90
      </text>

      <circle cx="190" cy="146" r="15" fill={color.accent} stroke={color.blob} strokeWidth="4" />
      <path
        d="m183 146.5 5 5 9-10"
        stroke={color.ink}
        strokeWidth="4.5"
        strokeLinecap="round"
        strokeLinejoin="round"
      />
    </Illustration>
  );
}
