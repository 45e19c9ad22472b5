/**
 * Draws the clothes in the store preview as inline SVG, so that no product image has to load. Each
 * drawing is plain data, a filled shape with lines and colours, which `SampleProduct` turns into a
 * picture. Both pages of the mockup walk through the list, taking the outline as React key and the
 * position for the sample price. Outlines must therefore differ from each other, and moving a
 * drawing changes its price.
 */
export interface Drawing {
  /**
   * SVG path of the filled shape, in the coordinates of the `viewBox`: x from 10 to 190 and y from
   * 20 to 180.
   */
  outline: string;
  /** SVG path of the seams and edges. */
  lines: string;
  color: string;
  lineColor: string;
  /**
   * Background of the whole picture, set as CSS on the `svg` element and not drawn as a path.
   */
  ground: string;
}

/** Drawings of clothes that the preview shows in place of the store's real products. */
export const sampleProducts: readonly Drawing[] = [
  {
    outline:
      'M62 46C64 62 72 76 84 84C94 90 106 90 116 84C128 76 136 62 138 46H150C150 64 152 80 160 94C158 112 156 128 154 142Q100 154 46 142C44 128 42 112 40 94C48 80 50 64 50 46Z',
    lines: 'M45 132Q100 144 155 132M58 96C68 108 84 112 99 108M142 96C132 108 116 112 101 108',
    color: '#e2654e',
    lineColor: '#b35141',
    ground: '#efe5d9',
  },
  {
    outline:
      'M67 26H133C136 44 140 64 139 86C137 118 131 150 128 177Q117 180 107 177C107 150 105 118 100 92C95 118 93 150 93 177Q83 180 72 177C69 150 63 118 61 86C60 64 64 44 67 26Z',
    lines: 'M64 45Q100 51 136 45M100 50V90M70 60C68 90 72 130 80 172M130 60C132 90 128 130 120 172',
    color: '#2b2b34',
    lineColor: '#5c5c66',
    ground: '#e6e6ee',
  },
  {
    outline:
      'M80 34Q100 42 120 34L146 48C160 66 168 110 172 152L152 158L144 104V168Q100 173 56 168V104L48 158L28 152C32 110 40 66 54 48Z',
    lines: 'M76 48Q100 58 124 48M100 50V170M66 130L84 140M134 130L116 140',
    color: '#2f4b80',
    lineColor: '#b3bccc',
    ground: '#dde8f2',
  },
  {
    outline:
      'M30 124C30 104 34 90 44 80C54 88 68 90 80 82C92 96 110 106 132 110C154 113 170 118 173 136C175 148 168 153 158 153H44C32 153 27 146 30 124Z',
    lines: 'M29 138H174M82 98l12-10M92 105l11-11M103 110l10-11',
    color: '#dd7f92',
    lineColor: '#fff',
    ground: '#f2e1e5',
  },
];

/**
 * The lines come after the outline because SVG paints later elements on top. In the other order,
 * the fill would cover the seams.
 */
export const SampleProduct = ({ outline, lines, color, lineColor, ground }: Drawing) => (
  <svg
    aria-hidden="true"
    viewBox="10 20 180 160"
    className="picture"
    style={{ backgroundColor: ground }}
  >
    <path d={outline} fill={color} />
    <path d={lines} fill="none" stroke={lineColor} strokeWidth="3" strokeLinecap="round" />
  </svg>
);
