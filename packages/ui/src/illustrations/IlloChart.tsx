/*
 * Paints a card with a row of bars, one of them highlighted, and a curve above them that ends in a
 * dot. Only the bars come from data; the curve is a fixed path and doesn't follow changed heights.
 */
import {
  ILLUSTRATION_COLORS as color,
  Illustration,
  type IllustrationProps,
} from './Illustration.tsx';

/**
 * Heights in SVG units. They are also the React keys of the bars, so no two may be equal.
 */
const barHeights = [34, 52, 40, 70, 58, 86, 74];
/**
 * Index into `barHeights` of the bar at full opacity, here the one of height 86.
 */
const bestBar = 5;

/** Draws a bar chart with a rising line, for reports without data. */
export function IlloChart(props: IllustrationProps) {
  // Bars stand on y 148, so the top is 148 minus the height: 62 for the highlighted bar, which
  // starts at x 147.5.
  return (
    <Illustration {...props}>
      <rect
        x="46"
        y="22"
        width="148"
        height="138"
        rx="13"
        fill={color.paper}
        stroke={color.line}
        strokeWidth="2.5"
      />
      <path d="M64 40h44" stroke={color.line} strokeWidth="7" strokeLinecap="round" />
      {barHeights.map((height, index) => (
        <rect
          key={height}
          x={60 + index * 17.5}
          y={148 - height}
          width="13"
          height={height}
          rx="4"
          fill={color.primary}
          opacity={index === bestBar ? 1 : 0.24}
        />
      ))}
      <path
        d="M66 104c20-2 24-14 42-16s26-12 38-24 16-18 26-20"
        stroke={color.gold}
        strokeWidth="5"
        strokeLinecap="round"
      />
      <circle cx="173" cy="44" r="7.5" fill={color.gold} />
    </Illustration>
  );
}
