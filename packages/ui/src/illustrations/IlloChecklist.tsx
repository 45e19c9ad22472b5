/*
 * Paints a clipboard with two ticked and two open rows, and a bag in front of its lower right
 * corner. `Row` draws a whole line of the list from its vertical centre and state, so the rows
 * differ only in these two values.
 */
import {
  ILLUSTRATION_COLORS as color,
  Illustration,
  type IllustrationProps,
} from './Illustration.tsx';

/** Draws a checklist and a shopping bag, for orders. */
export function IlloChecklist(props: IllustrationProps) {
  // The bag comes last because it overlaps the sheet: it starts near x 134, while the sheet ends
  // at 144. Its outline in the background's colour keeps the two apart.
  return (
    <Illustration {...props}>
      <rect
        x="52"
        y="32"
        width="92"
        height="122"
        rx="11"
        fill={color.paper}
        stroke={color.line}
        strokeWidth="2.5"
      />
      <rect x="78" y="23" width="40" height="19" rx="7" fill={color.ink} />
      <circle cx="98" cy="32" r="3" fill={color.paper} />
      <Row y={62} isDone />
      <Row y={85} isDone />
      <Row y={108} />
      <Row y={131} />

      <path
        d="M143 97h48a5 5 0 0 1 5 4.6l3.5 46a6 6 0 0 1-6 6.4h-53a6 6 0 0 1-6-6.4l3.5-46a5 5 0 0 1 5-4.6Z"
        fill={color.gold}
        stroke={color.blob}
        strokeWidth="4"
      />
      <path
        d="M156 112v-9a12.5 12.5 0 0 1 25 0v9"
        stroke={color.ink}
        strokeWidth="5"
        strokeLinecap="round"
      />
    </Illustration>
  );
}

/**
 * `y` is the middle of the row. For `y` 62 the box spans 54.5 to 69.5, and the text line runs
 * through 62.
 */
function Row({ y, isDone = false }: { y: number; isDone?: boolean }) {
  // The tick is painted after the box, since it is white on the filled square. A done row has a
  // text line of 38 units, an open one of 26, which makes the lengths look less uniform.
  return (
    <>
      <rect
        x="65"
        y={y - 7.5}
        width="15"
        height="15"
        rx="4.5"
        fill={isDone ? color.primary : 'none'}
        stroke={isDone ? color.primary : color.line}
        strokeWidth="2.5"
      />
      {isDone && (
        <path
          d={`m69 ${y} 2.8 2.8 5-5.4`}
          stroke="#FFFFFF"
          strokeWidth="2.8"
          strokeLinecap="round"
          strokeLinejoin="round"
        />
      )}
      <path
        d={`M91 ${y}h${isDone ? 38 : 26}`}
        stroke={color.line}
        strokeWidth="6"
        strokeLinecap="round"
      />
    </>
  );
}
