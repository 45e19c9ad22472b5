interface PackageBoxSketchProps {
  /** Length, width and height in centimetres. */
  l: number;
  w: number;
  h: number;
  className?: string | undefined;
}

/**
 * Draws a box with these proportions. Its sides are labelled C, L and A, for length, width and height in Portuguese.
 */
export function PackageBoxSketch({ l, w, h, className }: PackageBoxSketchProps) {
  const largest = Math.max(l, w, h, 1);
  const front = { width: 18 + (52 * l) / largest, height: 8 + (44 * h) / largest };
  const depth = 10 + (30 * w) / largest;
  const [across, up] = [depth * 0.85, depth * 0.5];

  // Centres the box in the drawing, with room for the letters.
  const left = 64 - (front.width + across) / 2;
  const right = left + front.width;
  const top = 42 - (front.height - up) / 2;
  const bottom = top + front.height;

  return (
    <svg
      viewBox="0 0 120 92"
      width="120"
      height="92"
      aria-hidden="true"
      strokeLinejoin="round"
      className={className}
    >
      <g className="stroke-control" strokeWidth="1.5">
        <path
          className="fill-surface"
          d={`M${left} ${top}h${front.width}v${front.height}h${-front.width}z`}
        />
        <path
          className="fill-surface-2"
          d={`M${left} ${top}l${across} ${-up}h${front.width}l${-across} ${up}z`}
        />
        <path
          className="fill-surface-3"
          d={`M${right} ${top}l${across} ${-up}v${front.height}l${-across} ${up}z`}
        />
      </g>
      <g className="fill-ink-3 font-semibold text-micro" textAnchor="middle">
        <text x={(left + right) / 2} y={bottom + 13}>
          C
        </text>
        <text x={right + across / 2 + 7} y={bottom - up / 2 + 10}>
          L
        </text>
        <text x={left - 8} y={(top + bottom) / 2 + 4}>
          A
        </text>
      </g>
    </svg>
  );
}
