/*
 * Paints a cash register from back to front: receipt, display on its pole, body with keypad, and
 * drawer. The keypad is laid out from a small grid computed once when the module loads, while the
 * other shapes have fixed coordinates.
 */
import {
  ILLUSTRATION_COLORS as color,
  Illustration,
  type IllustrationProps,
  illustrationText,
} from './Illustration.tsx';

/**
 * Four columns of two rows give eight keys. Each pair is unique, so it also serves as the React
 * key of its rectangle.
 */
const keys = [0, 1, 2, 3].flatMap((column) => [0, 1].map((row) => ({ column, row })));

/**
 * Draws a cash register with a receipt and a fixed amount on its display.
 */
export function IlloCashRegister(props: IllustrationProps) {
  // The receipt reaches down to y 80 and the pole to 76, but the body starts at 72 and is painted
  // later, so it hides their lower ends. The last key starts at x 136.5 and y 96, and ends inside
  // the keypad at 149.5 and 105.
  return (
    <Illustration {...props}>
      <path
        d="M146 80V32l5.5-6 5.5 6 5.5-6 5.5 6 5.5-6 5.5 6v48Z"
        fill={color.paper}
        stroke={color.line}
        strokeWidth="2.5"
        strokeLinejoin="round"
      />
      <path
        d="M154 44h17M154 53h17M154 62h10"
        stroke={color.line}
        strokeWidth="4"
        strokeLinecap="round"
      />

      <path d="M96 60v16" stroke={color.ink} strokeWidth="12" />
      <rect x="52" y="36" width="88" height="30" rx="8" fill={color.ink} />
      <rect x="57" y="41" width="78" height="20" rx="4" fill={color.accent} />
      <text x="96" y="55.5" fontSize="13.5" fill={color.ink} {...illustrationText}>
        R$ 100,00
      </text>

      <path
        d="M70 72h100a9 9 0 0 1 8.7 6.7L188 116H52l9.3-37.3A9 9 0 0 1 70 72Z"
        fill={color.ink}
      />
      <rect x="84" y="79" width="72" height="31" rx="6" fill={color.primary} />
      {keys.map(({ column, row }) => (
        <rect
          key={`${column}-${row}`}
          x={90 + column * 15.5}
          y={84 + row * 12}
          width="13"
          height="9"
          rx="2.5"
          fill="#FFFFFF"
        />
      ))}

      <rect x="46" y="119" width="148" height="31" rx="8" fill={color.ink} />
      <rect x="102" y="131" width="36" height="7" rx="3.5" fill={color.gold} />
    </Illustration>
  );
}
